#include "game/core/shelf/BottomMenu.h"
#include <algorithm>
#include <cmath>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"

// This file moves the shelf and its row; BottomMenuGroups.cpp keeps the lists of who is parked.

namespace {
constexpr float WallOverlap = 0.03f;
constexpr float ClosedRowDepth = 2.5f;  // in heights of the wall
constexpr float GlideStep = BottomMenu::characterAnimationSpeed * Clock::FrameTime;

Vec2 StepTowards(Vec2 from, Vec2 to) {
    Vec2 way = to - from;
    return way.Length() <= GlideStep ? to : from + way.Normalized() * GlideStep;
}

float RestingCameraHeight() { return ZDCameraBounds::Instance()->SteadySize(); }
}

Vec2 BottomMenu::WallSize() const { return wall ? wall->rectangle.Size() / wall->pixelsPerUnit : Vec2{}; }

void BottomMenu::Wake() {
    SceneSingleton::Wake();
    SetupWalls();
    sortingGroup = &Owner().Add<SortingGroup>();
    sortingGroup->sortingLayer = IRequireOrderAndLayerUpdate::SortingLayerIdentifier(SpriteLayer::Default);
    sortingGroup->sortingOrder = 32000;
}

void BottomMenu::SetupWalls() {
    walls = &SceneObject::Create("walls", &Owner());
    objects = &SceneObject::Create("objects", &Owner());
    objects->Place().SetPosition({0, -2 * WallSize().y - WorldPositionY()});
    if (!wall) return;
    float piece = WallSize().x - WallOverlap;
    wallsWidth = piece * numberOfWalls / 2;
    for (int i = 0; i < numberOfWalls; ++i) {
        SceneObject& object = SceneObject::Create(std::to_string(i), walls);
        object.Place().SetPosition({-wallsWidth + piece * (static_cast<float>(i) + 0.5f), 0});
        auto& renderer = object.Add<SpriteRenderer>();
        renderer.sprite = wall;
        renderer.sortingLayer = IRequireOrderAndLayerUpdate::SortingLayerIdentifier(SpriteLayer::S_INTERACTIVE);
    }
    maxNumberOfChars = static_cast<int>(wallsWidth * numberOfWalls / spaceBetwenObjects);
}

void BottomMenu::Start() { StartRoutine(YStart()); }

Routine BottomMenu::YStart() {
    while (!ZDCameraBounds::Instance()) co_await NextFrame();
    Place().SetWorldPosition({ZDCameraBounds::Instance()->WorldPositionX(), 0, 0});
    activeMenuYPos = RestingCameraHeight() - WallSize().y;

    auto cameras = ZDCameraManager::Instance();
    ZDGameManager::Instance()->unfocused.Add(this, &BottomMenu::HandleUnfocused);
    cameras->onCameraMoved.Add(this, &BottomMenu::CameraMoved);
    cameras->onUnderMoved.Add(this, &BottomMenu::Slide);
    cameras->onPointerDownUnderMenu.Add(this, &BottomMenu::HideMenuClick);
    cameras->onRoomChanged.Add(this, &BottomMenu::RoomChanged);
}

void BottomMenu::OnDestroyed() {
    SceneSingleton::OnDestroyed();
    if (auto cameras = ZDCameraManager::Instance()) {  // it outlives the scene
        cameras->onCameraMoved.Remove(this, &BottomMenu::CameraMoved);
        cameras->onUnderMoved.Remove(this, &BottomMenu::Slide);
        cameras->onPointerDownUnderMenu.Remove(this, &BottomMenu::HideMenuClick);
        cameras->onRoomChanged.Remove(this, &BottomMenu::RoomChanged);
    }
}

void BottomMenu::HandleUnfocused(Object*) { HideMenu(true); }
void BottomMenu::HideMenuClick(Vec2) { HideMenu(false); }
void BottomMenu::RoomChanged(RoomInformations* room) { HideMenu(ZDGeneralGameManager::Instance()->IsStartRoom(room)); }

void BottomMenu::CameraMoved(float) {
    if (!ZDCameraManager::Instance()->InputsWithoutObjects().empty()) HideMenu(false);
}

// A finger that plays in the room closes the shelf; one that carries a doll may be on its way there.
bool BottomMenu::ShouldHideMenu() const {
    for (const auto& [finger, data] : ZDCameraManager::Instance()->InputsWithObjects()) {
        auto* held = dynamic_cast<Component*>(data.Input.Get());
        if (!held) continue;
        bool isDraggable = dynamic_cast<ZDDraggableObject*>(held);
        if (isDraggable ? !IsDoll(held->Owner()) : held->Place().WorldPosition().y > 0) return true;
    }
    return false;
}

void BottomMenu::SortInFront(bool open) {
    sortingGroup->sortingLayer = IRequireOrderAndLayerUpdate::SortingLayerIdentifier(open ? SpriteLayer::S_DRAGGABLE
                                                                                          : SpriteLayer::S_INTERACTIVE);
    sortingGroup->sortingOrder = open ? 32000 : 0;
}

void BottomMenu::SetHeights(float camera, float row) {
    ZDCameraBounds::Instance()->SetWorldPositionY(camera);
    Vec3 place = objects->Place().Position();
    objects->Place().SetPosition({place.x, row, place.z});
}

void BottomMenu::StopAnimations() {
    StopRoutines();
    isClosing = isSwapping = false;
}

void BottomMenu::ShowMenu() {
    bool inStartRoom = ZDGeneralGameManager::Instance()->IsStartRoom(ZDCameraManager::Instance()->CurrentRoom());
    if (inStartRoom || isVisible || isClosing) return;
    RebuildMenu();
    StopAnimations();
    StartRoutine(YShowMenu());
}

void BottomMenu::HideMenu(bool instant) {
    if (!instant && !IsVisible()) return;
    StopAnimations();
    if (!instant) {
        StartRoutine(YHideMenu());
        return;
    }
    isVisible = false;
    SetHeights(RestingCameraHeight(), -ClosedRowDepth * WallSize().y);
    UpdateLayout();
    for (const auto& slot : layout.Entrys()) slot.gameObject->Place().SetPosition({PlaceInRow(slot), 0});
    SortInFront(false);
}

void BottomMenu::SwapGroups(const std::string& group) {
    StopAnimations();
    StartRoutine(YSwapMenu(group));
}

Routine BottomMenu::YShowMenu() {
    if (ShouldHideMenu()) co_return;
    isVisible = true;
    SortInFront(true);
    for (const auto& [name, group] : menuObjects)
        for (const Ref<SceneObject>& object : group)
            if (object && name != currentMenuGroup) object->Place().SetWorldPosition(hidePosition);

    float camera = ZDCameraBounds::Instance()->WorldPositionY(), row = objects->Place().Position().y;
    for (float done = 0; done < 1;) {
        done = std::min(done + menuAnimationSpeed * Clock::FrameTime, 1.f);
        SetHeights(std::lerp(camera, activeMenuYPos, done), std::lerp(row, -WallSize().y, done));
        co_await EndOfFrame();
    }
}

Routine BottomMenu::YHideMenu() {
    isVisible = false;
    isClosing = true;
    float camera = ZDCameraBounds::Instance()->WorldPositionY(), row = objects->Place().Position().y;
    for (float done = 0; done < 1;) {
        done = std::min(done + menuAnimationSpeed * Clock::FrameTime, 1.f);
        SetHeights(std::lerp(camera, RestingCameraHeight(), done),
                   std::lerp(row, -ClosedRowDepth * WallSize().y, done));
        co_await EndOfFrame();
    }
    SortInFront(false);
    isClosing = false;
}

Routine BottomMenu::YSwapMenu(std::string group) {
    isSwapping = true;
    co_await YHideMenu();
    co_await Seconds(0.1f);
    SetActiveMenuGroup(group);
    isSwapping = false;
    co_await YShowMenu();
}

void BottomMenu::LateUpdate() {
    auto bounds = ZDCameraBounds::Instance();
    if (!bounds) return;
    if (IsVisible() && ShouldHideMenu()) HideMenu(false);

    if (auto shown = menuObjects.find(currentMenuGroup); shown != menuObjects.end()) {
        std::erase_if(shown->second, [](const Ref<SceneObject>& object) { return !object; });
        for (const Ref<SceneObject>& object : shown->second)
            if (object->Place().Parent() != &objects->Place())
                AddObjectToCurrentMenu(*object, Slot::Closest, Arrival::Glide);
    }

    Rectangle view = bounds->Rect();
    width = std::max(view.width / 2, UpdateLayout());
    Glide();
    FollowView(view.xMin(), view.xMax());
}

void BottomMenu::Glide() {
    for (const auto& slot : layout.Entrys()) {
        Transform& place = slot.gameObject->Place();
        Vec2 now = place.Position(), target = PlaceInRow(slot);
        if (Dot(target - now, target - now) > 0.01f) place.SetPosition({StepTowards(now, target), 0});
        if (!IsDoll(*slot.gameObject)) continue;
        Ref<ZDPhysics> physics = slot.gameObject->Get<ZDPhysics>();
        if (!physics->Kinematic() || physics->Velocity() != Vec2{}) physics->SetKinematic(true);
    }

    // The slots are centred, so an odd number of them would stand before the joints of the wall.
    Vec2 now = walls->Place().Position(), behindSlots{layout.Entrys().size() % 2 ? spaceBetwenObjects / 2 : 0, 0};
    if (now != behindSlots) walls->Place().SetPosition({StepTowards(now, behindSlots), 0});
}

void BottomMenu::FollowView(float left, float right) {
    float x = WorldPositionX();
    if (x + offsetX - width > left + maxOffset || x + offsetX + width < right - maxOffset) offsetX = 0;
    x += offsetX;
    if (x - wallsWidth > left) x = left + wallsWidth;
    if (x + wallsWidth < right) x = right - wallsWidth;

    if (!std::exchange(justSet, false)) {
        constexpr float spring = 6 * Clock::FrameTime, friction = 14 * Clock::FrameTime;
        if (x - width > left) x += (left + width - x) * spring;
        if (x + width < right) x += (right - width - x) * spring;
        offsetX *= 1 - friction;
        if (std::abs(offsetX) < 0.04f) offsetX = 0;
    }
    if (WorldPosition() != Vec2{x, 0}) SetWorldPosition({x, 0});
}

void BottomMenu::Slide(Vec2 delta) {
    auto bounds = ZDCameraBounds::Instance();
    if (!bounds) return;
    Camera& camera = *ZDGameManager::Instance()->gameCamera;
    float way = camera.ScreenToWorld({}).x - camera.ScreenToWorld(delta).x;
    float x = WorldPositionX(), left = bounds->Rect().xMin(), right = bounds->Rect().xMax();
    if (x - width > left) way *= 0.25f;
    if (x + width < right) way *= 0.25f;

    float allowed = std::max(std::min(x + way, left + width), right - width);
    offsetX = std::clamp(way, allowed - x - maxOffset, allowed - x + maxOffset);
    justSet = true;
}

void BottomMenu::Describe(TypeBuilder<BottomMenu>& type) {
    type.Name("Game", "Zandrel.Core.BottomMenu");
    type.Base<ZDBehaviour>();
    type.NeverSaved();
    type.Field("wall", &BottomMenu::wall);
    type.Field("maxOffset", &BottomMenu::maxOffset);
    type.Field("yOffset", &BottomMenu::yOffset);
    type.Field("plankHeight", &BottomMenu::plankHeight);
    type.Field("hidePosition", &BottomMenu::hidePosition);
    type.Field("spaceBetwenObjects", &BottomMenu::spaceBetwenObjects);
    type.Field("isVisible", &BottomMenu::isVisible);
    type.Field("isClosing", &BottomMenu::isClosing);
    type.Field("currentMenuGroup", &BottomMenu::currentMenuGroup);
    type.Method("ShowMenu", &BottomMenu::ShowMenu);
    type.Method("HideMenu", &BottomMenu::HideMenu);
    type.Method("SetActiveMenuGroup", &BottomMenu::SetActiveMenuGroup);
    type.Method("SwapGroups", &BottomMenu::SwapGroups);
}
template struct Registered<BottomMenu>;

void Describe(TypeBuilder<BottomMenu::IMenuLayoutElement>& type) {
    type.Name("Game", "Zandrel.Core.BottomMenu+IMenuLayoutElement");
}
template struct Registered<BottomMenu::IMenuLayoutElement>;

void Describe(TypeBuilder<BottomMenu::IMenuFilterVisibility>& type) {
    type.Name("Game", "Zandrel.Core.BottomMenu+IMenuFilterVisibility");
}
template struct Registered<BottomMenu::IMenuFilterVisibility>;
