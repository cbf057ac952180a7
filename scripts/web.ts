import { exportWeb } from './bundle';

exportWeb().then(
  () => console.log('The web build is in dist/web.'),
  (error) => {
    console.error(error.message);
    process.exitCode = 1;
  },
);
