#include "game/toys/vehicles/ZDEDrivableManager.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/world/ZDRoomNavigator.h"

Ref<ZDRoomNavigator> DrivableManagerNode::gate() const { return rgate.GetTarget<ZDRoomNavigator>(); }
Ref<Transform> DrivableManagerNode::spawn() const { return rspawn.GetTarget<Transform>(); }

void ZDEDrivableManager::Start() {
    if (Instance && Instance.Get() != this) return Destroy(&Owner());
    Instance = this;
    StartRoutine(YResolve());
}

Routine ZDEDrivableManager::YResolve() {
    if (paths.empty()) Error("Create at least one <b>Path</b> in the <b>Drivable Manager</b>.");
    for (const DrivableManagerPath& path : paths) {
        if (path.nodes.empty()) {
            Error("Add at least one <b>Node</b> to the '" + path.name + "' <b>Path</b>.");
            continue;
        }
        for (size_t i = 0; i < path.nodes.size(); ++i) {
            while (!path.nodes[i].rgate.IsAssigned() || !path.nodes[i].rspawn.IsAssigned()) co_await NextFrame();
            if (!path.nodes[i].spawn())
                Error("Be sure to add a <b>Spawn</b>(Transform) to the '" + path.name +
                      "' <b>Drivable System</b>'s node #<b>" + std::to_string(i) + "</b>");
        }
        co_await NextFrame();
    }
    isReady = true;
}

const DrivableManagerPath* ZDEDrivableManager::GetPath(const std::string& key) const {
    for (const DrivableManagerPath& path : paths)
        if (path.name == key) return &path;
    Error("Requested <b>Drivable Path</b>: " + key + " not existing.");
    return nullptr;
}

const DrivableManagerNode* ZDEDrivableManager::GetNode(const std::string& key, const ZDRoomNavigator* nav) const {
    for (const DrivableManagerPath& path : paths)
        for (const DrivableManagerNode& node : path.nodes)
            if (path.name == key && node.gate().Get() == nav) return &node;
    return nullptr;
}

void ZDEDrivableManager::Error(const std::string& s) const {
    Log::Info("<color=#" + errorColor + ">" + s + "</color>", this);
}

void DrivableManagerNode::Describe(TypeBuilder<DrivableManagerNode>& type) {
    type.Name("Game", "Zandrel.Extensions.DrivableManagerNode");
    type.Field("name", &DrivableManagerNode::name);
    type.Field("rgate", &DrivableManagerNode::rgate);
    type.Field("rspawn", &DrivableManagerNode::rspawn);
}
template struct Registered<DrivableManagerNode>;

void DrivableManagerPath::Describe(TypeBuilder<DrivableManagerPath>& type) {
    type.Name("Game", "Zandrel.Extensions.DrivableManagerPath");
    type.Field("name", &DrivableManagerPath::name);
    type.Field("nodes", &DrivableManagerPath::nodes);
}
template struct Registered<DrivableManagerPath>;

void ZDEDrivableManager::Describe(TypeBuilder<ZDEDrivableManager>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDrivableManager");
    type.Base<ZDBehaviour>();
    type.Field("errorColor", &ZDEDrivableManager::errorColor);
    type.Field("paths", &ZDEDrivableManager::paths);
}
template struct Registered<ZDEDrivableManager>;
