#pragma once

/// What the networks are called in the configuration.
namespace AdNetworkNames {
inline constexpr const char* Adaptive = "adaptive";  // its banners are served by the mediation network
inline constexpr const char* Mediation = "mediation";
inline constexpr const char* Direct = "direct";
inline constexpr const char* Gated = "gated";
inline constexpr const char* Huawei = "huawei";
inline constexpr const char* Mock = "mock";
}
