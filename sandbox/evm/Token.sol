// SPDX-License-Identifier: MIT
pragma solidity ^0.8.20;

// The sandbox's ERC-20 token. token.json holds its deployed code, from
// solc 0.8.39 --optimize --evm-version paris --no-cbor-metadata --bin-runtime
contract Token {
    enum Behaviour { Sound, Reverts, ReturnsFalse }

    string public name;
    string public symbol;
    uint8 public decimals;
    Behaviour private behaviour;
    uint256 public totalSupply;
    mapping(address => uint256) public balanceOf;
    mapping(address => mapping(address => uint256)) public allowance;

    event Transfer(address indexed from, address indexed to, uint256 value);
    event Approval(address indexed owner, address indexed spender, uint256 value);
    error ERC20InsufficientBalance(address sender, uint256 balance, uint256 needed);

    // This replaces a constructor, because the code is placed at a fixed address without a deployment.
    function setUp(string calldata name_, string calldata symbol_, uint8 decimals_, Behaviour behaviour_) external {
        require(bytes(symbol).length == 0);
        (name, symbol, decimals, behaviour) = (name_, symbol_, decimals_, behaviour_);
    }

    function mint(address to, uint256 value) external {
        totalSupply += value;
        balanceOf[to] += value;
        emit Transfer(address(0), to, value);
    }

    function approve(address spender, uint256 value) external returns (bool) {
        allowance[msg.sender][spender] = value;
        emit Approval(msg.sender, spender, value);
        return true;
    }

    function transfer(address to, uint256 value) external returns (bool) {
        return move(msg.sender, to, value);
    }

    function transferFrom(address from, address to, uint256 value) external returns (bool) {
        allowance[from][msg.sender] -= value;
        return move(from, to, value);
    }

    function move(address from, address to, uint256 value) private returns (bool) {
        require(behaviour != Behaviour.Reverts, "Pausable: paused");
        if (behaviour == Behaviour.ReturnsFalse) return false;
        if (balanceOf[from] < value) {
            // Older tokens revert with a message, and newer ones with a custom error. Here the tokens with
            // 18 decimals are the newer ones.
            require(decimals == 18, "ERC20: transfer amount exceeds balance");
            revert ERC20InsufficientBalance(from, balanceOf[from], value);
        }
        balanceOf[from] -= value;
        balanceOf[to] += value;
        emit Transfer(from, to, value);
        return true;
    }
}
