#include "game/core/sockets/CustomScript.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "game/core/sockets/ZDSocket.h"

void CustomScript::HandleDrag() { Log::Info("drag", this); }
void CustomScript::HandleSocketEnter(ZDSocket* socket) { Log::Info("socket enter " + socket->Owner().name, this); }
void CustomScript::HandleSocketExit(ZDSocket* socket) { Log::Info("socket exit " + socket->Owner().name, this); }
void CustomScript::HandleSocketUp(ZDSocket* socket) {
    Log::Info("socket up " + socket->Owner().name, this);
    isIn = true;
}
void CustomScript::HandleSocketDrag(ZDSocket* socket) { Log::Info("socket drag " + socket->Owner().name, this); }
void CustomScript::HandleGround(Collider*) {}
void CustomScript::LateUpdate() {
    if (isIn) SetLocalPositionZ(0);
}
void CustomScript::Describe(TypeBuilder<CustomScript>& type) {
    type.Name("Game", "Zandrel.Core.CustomScript");
    type.Base<ZDBehaviour>();
    type.Field("sprite", &CustomScript::sprite);
    type.Field("isIn", &CustomScript::isIn);
    type.Method("HandleDrag", &CustomScript::HandleDrag);
    type.Method("HandleSocketEnter", &CustomScript::HandleSocketEnter);
    type.Method("HandleSocketExit", &CustomScript::HandleSocketExit);
    type.Method("HandleSocketUp", &CustomScript::HandleSocketUp);
    type.Method("HandleSocketDrag", &CustomScript::HandleSocketDrag);
    type.Method("HandleGround", &CustomScript::HandleGround);
}
template struct Registered<CustomScript>;
