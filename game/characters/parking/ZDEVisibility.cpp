#include "game/characters/parking/ZDEVisibility.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/world/ZDGameManager.h"

bool ZDEVisibility::IsObjectVisible() const {
    Rectangle view = ZDCameraBounds::Instance()->Rect();
    float x = WorldPositionX();
    return view.xMin() < x + width / 2 && view.xMax() > x - width / 2;
}

void ZDEVisibility::ObjBecameVisible() {
    CancelCalls(&ZDEVisibility::ObjectBecameInvisible);
    onVisibility.Raise(true);
}

void ZDEVisibility::ObjBecameInvisible() {
    CancelCalls(&ZDEVisibility::ObjectBecameInvisible);
    if (Owner().IsActiveInHierarchy()) CallLater(&ZDEVisibility::ObjectBecameInvisible, 1);
}

// A save marks every tracker as visible, so one that really comes back into view then does not cancel this call.
void ZDEVisibility::ObjectBecameInvisible() {
    if (!IsObjectVisible()) onVisibility.Raise(false);
}

void ZDEVisibility::Update() {
    if (auto game = ZDGameManager::Instance(); !game || !game->GameStarted) return;
    VisibleStatus status = IsObjectVisible() ? VisibleStatus::Visible : VisibleStatus::Invisible;
    if (status == isVisibleStatus) return;
    if (status == VisibleStatus::Visible) ObjBecameVisible();
    else ObjBecameInvisible();
    isVisibleStatus = status;
}

void ZDEVisibility::OnDestroyed() { onDestroy.Raise(); }

void ZDEVisibility::Describe(TypeBuilder<ZDEVisibility>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEVisibility");
    type.Base<ZDBehaviour>();
    type.NeverSaved();
    type.Field("isVisibleStatus", &ZDEVisibility::isVisibleStatus);
    type.Field("width", &ZDEVisibility::width);
    type.Method("ObjectBecameInvisible", &ZDEVisibility::ObjectBecameInvisible);
}
template struct Registered<ZDEVisibility>;

void Describe(TypeBuilder<ZDEVisibility::VisibleStatus>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEVisibility+VisibleStatus");
    using enum ZDEVisibility::VisibleStatus;
    type.Choice("Unknown", Unknown);
    type.Choice("Visible", Visible);
    type.Choice("Invisible", Invisible);
}
template struct Registered<ZDEVisibility::VisibleStatus>;
