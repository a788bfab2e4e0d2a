#pragma once
#include <concepts>
#include <functional>
#include "engine/core/Type.h"
#include "engine/core/TypeOf.h"
#include "game/services/ads/system/IInitializeAdSystem.h"

/// Makes a network's installer known to the ad system.
struct AdSystemInitializerAttribute {
    const engine::Type* Type = nullptr;
    std::string NetworkName;
    bool WorksInEditor = false, ForceEnabled = false;  // only stored

    bool isAbstract = false;
    std::function<std::shared_ptr<IInitializeAdSystem>()> create;  // empty for a type that is no installer

    template <class T> static AdSystemInitializerAttribute Of(std::string networkName) {
        AdSystemInitializerAttribute record;
        record.Type = &TypeOf<T>();
        record.NetworkName = std::move(networkName);
        record.isAbstract = std::is_abstract_v<T>;
        if constexpr (std::derived_from<T, IInitializeAdSystem> && !std::is_abstract_v<T>)
            record.create = [] { return std::make_shared<T>(); };
        return record;
    }

    /// In the order of installation, which is why one file declares them all.
    static std::vector<AdSystemInitializerAttribute>& Declared() {
        static std::vector<AdSystemInitializerAttribute> records;
        return records;
    }
};
