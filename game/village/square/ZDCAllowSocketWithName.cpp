#include "game/village/square/ZDCAllowSocketWithName.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/spawners/ZDESpawnerContentDisplay.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"

void ZDCAllowSocketWithName::Start() {
    FillFromParent(contentDisplay);
    if (!Fill(socket)) return;
    socket->OnBeforeReceivedObject.Add(this, &ZDCAllowSocketWithName::HandleBeforeReceived);
    socket->draggableIgnoreInterogations.Add(this, &ZDCAllowSocketWithName::IgnoreInterogation);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCAllowSocketWithName::ResetDelay);
}

bool ZDCAllowSocketWithName::IgnoreInterogation(ZDDraggableObject* draggable, Vec2) {
    return draggable->Owner().name.find(allowDraggableWithName) == std::string::npos;
}

void ZDCAllowSocketWithName::HandleBeforeReceived(Object*, ZDDraggableObject*) {
    if (!contentDisplay) return;
    // A second thing right after the first must not take the shortened delay for the real one.
    if (!std::exchange(isHurried, true)) contentOldDelay = contentDisplay->delay;
    contentDisplay->delay = 0.05f;
    CallLater(&ZDCAllowSocketWithName::ResetDelay, 0.15f);
}

void ZDCAllowSocketWithName::ResetDelay() {
    if (std::exchange(isHurried, false) && contentDisplay) contentDisplay->delay = contentOldDelay;
}

void ZDCAllowSocketWithName::Describe(TypeBuilder<ZDCAllowSocketWithName>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCAllowSocketWithName");
    type.Base<ZDBehaviour>();
    type.Field("allowDraggableWithName", &ZDCAllowSocketWithName::allowDraggableWithName);
    type.Method("ResetDelay", &ZDCAllowSocketWithName::ResetDelay);
}
template struct Registered<ZDCAllowSocketWithName>;
