#pragma once
#include <memory>
#include "game/promotion/data/HaveDynamicProperties.h"

/// One promoted app. Its pictures and texts are among its options.
struct GameInfo : HaveDynamicProperties {
    using Pointer = std::shared_ptr<const GameInfo>;

    std::string BundleIdentifier;  // its package
    std::string PublicName;

    static void Describe(TypeBuilder<GameInfo>& type);
};
