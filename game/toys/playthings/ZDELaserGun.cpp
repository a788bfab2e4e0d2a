#include "game/toys/playthings/ZDELaserGun.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/LineRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/sockets/ZDSocket.h"

void ZDELaserGun::Start() {
    if (!Fill(lineRenderer)) return;
    resetLaser();
    OnPressed.Add(this, &ZDELaserGun::HandlePress);
    OnPointerUp.Add(this, &ZDELaserGun::HandleRelease);
    OnOverSocketRecieve.Add(this, &ZDELaserGun::HandleReceived);
}

void ZDELaserGun::HandlePress(Object*, Vec2) {
    CancelCalls(&ZDELaserGun::showLaser);
    CallRepeatedly(&ZDELaserGun::showLaser, startShootingAfter, fireInterval);
}

void ZDELaserGun::HandleRelease(Object*, Vec2) {
    resetLaser();
    CancelCalls();
}

void ZDELaserGun::showLaser() {
    if (!isMoving && !IsPressed())
        return HandleRelease(this, {});  // no release tells of a press, nor when it is hidden
    if (std::exchange(isShowingLaser, true)) return;
    shot.Play(*this, shootSound);
    lineRenderer->SetEnabled(true);
    CallLater(&ZDELaserGun::resetLaser, visibleDuration);
}

void ZDELaserGun::resetLaser() {
    lineRenderer->SetEnabled(false);
    isShowingLaser = false;
}

void ZDELaserGun::HandleReceived(Object*, ZDSocket* socket) {
    if (socket->socketTag.IsEqual(DefaultSocketTags::CharRightHand)) Place().SetScale({-1, 1, 0});
    if (socket->socketTag.IsEqual(DefaultSocketTags::CharLeftHand)) Place().SetScale({1, 1, 1});
}

void ZDELaserGun::Describe(TypeBuilder<ZDELaserGun>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDELaserGun");
    type.Base<ZDDraggableObject>();
    type.Field("visibleDuration", &ZDELaserGun::visibleDuration);
    type.Field("startShootingAfter", &ZDELaserGun::startShootingAfter);
    type.Field("fireInterval", &ZDELaserGun::fireInterval);
    type.Field("shootSound", &ZDELaserGun::shootSound);
    type.Field("isShowingLaser", &ZDELaserGun::isShowingLaser);
    type.Field("lineRenderer", &ZDELaserGun::lineRenderer);
    type.Method("showLaser", &ZDELaserGun::showLaser);
    type.Method("resetLaser", &ZDELaserGun::resetLaser);
}
template struct Registered<ZDELaserGun>;
