#include "engine/scene/frame/Steps.h"
#include "engine/scene/LifeCycle.h"

namespace engine {

void Steps::Start() { LifeCycle::StartPending(); }
void Steps::Update() { LifeCycle::Update(); }
void Steps::LateUpdate() { LifeCycle::LateUpdate(); }
void Steps::Pause(bool paused) { LifeCycle::Pause(paused); }
void Steps::Focus(bool focused) { LifeCycle::Focus(focused); }

}
