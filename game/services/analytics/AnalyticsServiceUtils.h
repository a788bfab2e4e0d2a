#pragma once

namespace AnalyticsServiceUtils {
/// False, with a warning, on devices that lack what the analytics service runs on.
bool CheckIfServiceShouldWork();
}
