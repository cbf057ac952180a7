package wallet.monotonicclock

import android.os.SystemClock
import android.provider.Settings
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/**
 * Gives src/platform/device/monotonicClock.ts a clock that goes on while the phone sleeps, which React
 * Native does not offer.
 */
class MonotonicClockModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("MonotonicClock")

    Function("milliseconds") {
      SystemClock.elapsedRealtime().toDouble()
    }

    // Identifies the run of the clock, which begins at zero whenever the phone is switched on.
    Function("run") {
      val resolver = appContext.reactContext?.contentResolver
      val bootCount = resolver?.let { Settings.Global.getInt(it, Settings.Global.BOOT_COUNT, 0) }
      bootCount.toString()
    }
  }
}
