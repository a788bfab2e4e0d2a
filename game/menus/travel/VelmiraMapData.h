#pragma once
#include <string>
#include <vector>
#include "engine/core/math/Vec3.h"
#include "game/core/Engine.h"

/// What one balloon tells the next about a trip. It lies in the share folder, where the maker's other apps read and
/// write it too, so it is never kept in memory.
struct VelmiraMapData {
    static constexpr const char* FileName = "VelmiraMapData.json";

    struct VelmiraMapDataEntry {
        int32_t id = 0;  // the doll's `staticObjectID`
        Vec3 offset;     // its place in the basket

        static void Describe(TypeBuilder<VelmiraMapDataEntry>& type);
    };

    std::vector<VelmiraMapDataEntry> characters;
    bool pressed = false;  // handed over, and not yet arrived
    std::string targetScene;

    // Neither throws, and with sharing off neither touches a file.
    static VelmiraMapData Read();  // a missing or damaged file is replaced by the defaults
    bool Write() const;            // false, and logged, when the disk refuses

    static void Describe(TypeBuilder<VelmiraMapData>& type);
};
