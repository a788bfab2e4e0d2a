#pragma once
#include <string>
#include <vector>
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDRoomNavigator;

/// A way from room to room: a vehicle that is held at the gate comes out at the spawn.
struct DrivableManagerNode {
    std::string name;
    RComponent rgate, rspawn;

    // Looked up at each use, because a load replaces what stands in a room's saved part.
    Ref<ZDRoomNavigator> gate() const;
    Ref<Transform> spawn() const;

    static void Describe(TypeBuilder<DrivableManagerNode>& type);
};

struct DrivableManagerPath {
    std::string name;  // a vehicle's `pathKey`
    std::vector<DrivableManagerNode> nodes;

    static void Describe(TypeBuilder<DrivableManagerPath>& type);
};

/// Knows for a whole scene where each `ZDEDrivable` may drive through to another room. No vehicle moves
/// before all gates and spawns are found.
class ZDEDrivableManager : public ZDBehaviour {
public:
    static inline Ref<ZDEDrivableManager> Instance;

    std::string errorColor = "880000";
    std::vector<DrivableManagerPath> paths;
    bool isReady = false;  // not saved

    const DrivableManagerPath* GetPath(const std::string& key) const;  // the first of that name; logs a missing one
    const DrivableManagerNode* GetNode(const std::string& key,
                                       const ZDRoomNavigator* nav) const;  // in all of that name
    void Error(const std::string& s) const;

protected:
    void Start() override;

private:
    Routine YResolve();

    static void Describe(TypeBuilder<ZDEDrivableManager>& type);
    friend TypeAccess;
};
