#include "game/toys/vehicles/ZDEToyController.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/device/Device.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

namespace {
constexpr int PadOrder = 32001, PadButtonOrder = 32002;

// Its place is made for the corner of a tablet. On a wider screen it would lie in the middle of the play.
float FurtherToTheCorner() {
    constexpr float HalfTablet = 6.67f;
    const Device& device = Device::Current();
    float half = ZDCameraManager::Instance()->HalfCameraWidth();
    float cutout = (device.screen.x - device.safeArea.Right()) / device.screen.x * 2 * half;
    return std::max(half - cutout - HalfTablet, 0.f);
}
}

void ZDEToyController::Update() { Place().SetPosition({3.7f + FurtherToTheCorner(), -2.7f, 32000}); }

void ZDEToyController::ShowOn(Transform& camera) {
    Place().SetParent(&camera);
    Place().SetAngles({});
    SetScale({0.01f, 0.01f});
    Update();
    Kit::EachBelow<SpriteRenderer>(&Owner(), Inactive::Include,
                                   [](SpriteRenderer& each) { each.sortingOrder = PadOrder; });
    Kit::EachBelow<ZDClickableObject>(&Owner(), Inactive::Include, [this](ZDClickableObject& each) {
        each.SetSortingOrder(&each.Owner() == &Owner() ? PadOrder : PadButtonOrder);
    });
    SetActive(true);
}

// A finger that is still on a button never tells it of its release.
void ZDEToyController::HideIn(Transform& toy) {
    for (const ZDClickableObject* button : {up, down, left, right}) ShowPressed(button, false);
    SetActive(false);
    Place().SetParent(&toy, Keep::Local);
    Place().SetPosition({});
}

void ZDEToyController::ShowPressed(const ZDClickableObject* button, bool pressed) {
    if (Transform* look = button ? Kit::At(button->Place().Children(), 1) : nullptr) look->Owner().SetActive(pressed);
}

bool ZDEToyController::Covers(Vec2 point) const {
    bool covers = false;
    Kit::EachBelow<SpriteRenderer>(&Owner(), Inactive::Skip, [&](SpriteRenderer& each) {
        Box box = each.WorldBounds();
        covers |=
            std::abs(point.x - box.center.x) <= box.extents.x && std::abs(point.y - box.center.y) <= box.extents.y;
    });
    return covers;
}

void ZDEToyController::Describe(TypeBuilder<ZDEToyController>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEToyController");
    type.Base<ZDBehaviour>();
    type.Field("up", &ZDEToyController::up);
    type.Field("down", &ZDEToyController::down);
    type.Field("left", &ZDEToyController::left);
    type.Field("right", &ZDEToyController::right);
}
template struct Registered<ZDEToyController>;
