#include "game/fairy/cocoon/ZDEFairyOpenCocoon.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/kit/Objects.h"

void ZDEFairyOpenCocoon::Start() { Kit::Hide(butterfly); }

void ZDEFairyOpenCocoon::OnPointerDown(Object*, Vec2) { StartRoutine(EnableButterfly()); }

Routine ZDEFairyOpenCocoon::EnableButterfly() {
    lock = Kit::TapLock(Owner());
    co_await Seconds(0.61f);
    Kit::Show(butterfly);
}

void ZDEFairyOpenCocoon::Close() {
    lock = {};
    if (auto opening = Owner().Below<ZDEClickObjectAnimation>()) opening->ResetAnimation(true);
}

void ZDEFairyOpenCocoon::Describe(TypeBuilder<ZDEFairyOpenCocoon>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDEFairyOpenCocoon");
    type.Base<ZDInteractive>();
    type.Field("butterfly", &ZDEFairyOpenCocoon::butterfly);
}
template struct Registered<ZDEFairyOpenCocoon>;
