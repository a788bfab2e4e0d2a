#include <algorithm>
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Fingers.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/actions/RepeatableAction.h"

// Machine actions on vectors, positions and the pointer.
namespace {

class Vector3toVector2 : public RepeatableAction {
public:
    Var<Vec3> vector3;
    Var<Vec2> vector2;
    Var<float> zValue;

    static void Describe(TypeBuilder<Vector3toVector2>& type) {
        type.Name("Game", "Vector3toVector2");
        type.Base<RepeatableAction>();
        type.Field("vector3", &Vector3toVector2::vector3);
        type.Field("vector2", &Vector3toVector2::vector2);
        type.Field("zValue", &Vector3toVector2::zValue);
    }

protected:
    void Act() override {
        const Vec3 from = vector3.Get();
        vector2.Set({from.x, from.y});
        zValue.Set(from.z);
    }
};

class SetVector2ToVector3 : public RepeatableAction {
public:
    Var<Vec2> vector2Variable;
    Var<Vec3> vector3Variable;
    Var<float> z;

    static void Describe(TypeBuilder<SetVector2ToVector3>& type) {
        type.Name("Game", "SetVector2ToVector3");
        type.Base<RepeatableAction>();
        type.Field("vector2Variable", &SetVector2ToVector3::vector2Variable);
        type.Field("vector3Variable", &SetVector2ToVector3::vector3Variable);
        type.Field("z", &SetVector2ToVector3::z);
    }

protected:
    void Act() override { vector3Variable.Set({vector2Variable.Get(), z.Get()}); }
};

/// Between two objects; depth does not count.
class GetDistance2d : public RepeatableAction {
public:
    ObjectTarget sceneObject;
    Var<Ref<SceneObject>> target;
    Var<float> storeResult;

    GetDistance2d() { everyFrame = true; }

    static void Describe(TypeBuilder<GetDistance2d>& type) {
        type.Name("Game", "GetDistance2d");
        type.Base<RepeatableAction>();
        type.Field("sceneObject", &GetDistance2d::sceneObject);
        type.Field("target", &GetDistance2d::target);
        type.Field("storeResult", &GetDistance2d::storeResult);
    }

protected:
    void Act() override {
        Ref<SceneObject> from = sceneObject.Get(*this), to = target.Get();
        if (!from || !to) return;
        const Vec3 way = to->Place().WorldPosition() - from->Place().WorldPosition();
        storeResult.Set(Vec2{way.x, way.y}.Length());
    }
};

class GetVector2Distance : public RepeatableAction {
public:
    Var<Vec2> a, b;
    Var<float> storeResult;
    Var<bool> getAbsoluteValue;  // without effect: no distance is negative

    GetVector2Distance() { everyFrame = true; }

    static void Describe(TypeBuilder<GetVector2Distance>& type) {
        type.Name("Game", "GetVector2Distance");
        type.Base<RepeatableAction>();
        type.Field("a", &GetVector2Distance::a);
        type.Field("b", &GetVector2Distance::b);
        type.Field("storeResult", &GetVector2Distance::storeResult);
        type.Field("getAbsoluteValue", &GetVector2Distance::getAbsoluteValue);
    }

protected:
    void Act() override { storeResult.Set((a.Get() - b.Get()).Length()); }
};

/// A point of a circle, by lot. `OnCirclePerimeter` sees a point of a ball from the front: mostly near the rim.
class RandomVector2 : public RepeatableAction {
public:
    enum class RandomUnitCircleOption { OnCirclePerimeter, InsideCircle };

    Var<int> seed;  // for all that the game draws from now on
    Var<float> unitCircleRadius = 1.f;
    RandomUnitCircleOption option = RandomUnitCircleOption::OnCirclePerimeter;
    Var<Vec2> storeResult;

    static void Describe(TypeBuilder<RandomVector2>& type) {
        type.Name("Game", "RandomVector2");
        type.Base<RepeatableAction>();
        type.Field("seed", &RandomVector2::seed);
        type.Field("unitCircleRadius", &RandomVector2::unitCircleRadius);
        type.Field("option", &RandomVector2::option);
        type.Field("storeResult", &RandomVector2::storeResult);
    }

protected:
    void Enter() override {
        if (seed.IsBound()) SeedChance(static_cast<uint32_t>(seed.Get()));
        RepeatableAction::Enter();
    }
    void Frame() override { RepeatableAction::Enter(); }  // without seeding again
    void Act() override {
        const Vec3 point =
            option == RandomUnitCircleOption::InsideCircle ? Vec3{Chance().InCircle(), 0} : Chance().OnSphere();
        storeResult.Set(Vec2{point.x, point.y} * unitCircleRadius.Get());
    }
};

void Describe(TypeBuilder<RandomVector2::RandomUnitCircleOption>& type) {
    type.Name("Game", "RandomVector2+RandomUnitCircleOption");
    type.Choice("OnCirclePerimeter", RandomVector2::RandomUnitCircleOption::OnCirclePerimeter);
    type.Choice("InsideCircle", RandomVector2::RandomUnitCircleOption::InsideCircle);
}

class GetMousePosition : public RepeatableAction {
public:
    Var<Vec3> mousePosition;
    Var<bool> normalize = true;  // as shares of the screen; off: in pixels

    static void Describe(TypeBuilder<GetMousePosition>& type) {
        type.Name("Game", "GetMousePosition");
        type.Base<RepeatableAction>();
        type.Field("mousePosition", &GetMousePosition::mousePosition);
        type.Field("normalize", &GetMousePosition::normalize);
    }

protected:
    void Act() override {
        const Vec2 pointer = Fingers::PointerPosition(), unit = normalize.Get() ? Screen::Size() : Vec2{1, 1};
        mousePosition.Set({pointer.x / unit.x, pointer.y / unit.y, 0});
    }
};

/// Keeps an object under the pointer. It finishes only when there is no camera.
class FollowMouse : public StateAction {
public:
    ObjectTarget sceneObject;
    Var<float> offsetX, offsetY;  // in pixels
    Var<bool> keepOnScreen = true;
    Var<float> screenOffset;  // pixels that it keeps from the edges
    Var<float> distanceToCamera = 4.f;

    static void Describe(TypeBuilder<FollowMouse>& type) {
        type.Name("Game", "FollowMouse");
        type.Base<StateAction>();
        type.Field("sceneObject", &FollowMouse::sceneObject);
        type.Field("offsetX", &FollowMouse::offsetX);
        type.Field("offsetY", &FollowMouse::offsetY);
        type.Field("keepOnScreen", &FollowMouse::keepOnScreen);
        type.Field("screenOffset", &FollowMouse::screenOffset);
        type.Field("distanceToCamera", &FollowMouse::distanceToCamera);
    }

protected:
    void Enter() override { Frame(); }
    void Frame() override {
        Ref<Camera> camera = Camera::Main();
        if (!camera) {
            Fail("No MainCamera defined!");
            return Finish();
        }
        Vec2 pixel = Fingers::PointerPosition() + Vec2{offsetX.Get(), offsetY.Get()};
        if (keepOnScreen.Get()) pixel = {KeepInside(pixel.x, Screen::Size().x), KeepInside(pixel.y, Screen::Size().y)};
        if (Ref<SceneObject> object = sceneObject.Get(*this))
            object->Place().SetWorldPosition(camera->ScreenToWorld(pixel, distanceToCamera.Get()));
    }

private:
    float KeepInside(float pixel, float length) const {
        return std::max(screenOffset.Get(), std::min(pixel, length - screenOffset.Get()));
    }
};

/// Keeps the machine's object beside a component's. The offset's z is added to its own depth in every frame.
class LockPositionToTarget : public StateAction {
public:
    Var<Ref<Object>> target;
    Var<Vec3> offset;
    bool lateUpdate = false;

    static void Describe(TypeBuilder<LockPositionToTarget>& type) {
        type.Name("Game", "LockPositionToTarget");
        type.Base<StateAction>();
        type.Field("target", &LockPositionToTarget::target);
        type.Field("offset", &LockPositionToTarget::offset);
        type.Field("lateUpdate", &LockPositionToTarget::lateUpdate);
    }

protected:
    void Frame() override {
        if (!lateUpdate) Follow();
    }
    void LateFrame() override {
        if (lateUpdate) Follow();
    }

private:
    void Follow() {
        Ref<Component> leader = As<Component>(target.Get());
        if (!leader) return;
        Vec3 position = leader->Place().WorldPosition();
        position.z = Owner().Place().WorldPosition().z;
        Owner().Place().SetWorldPosition(position + offset.Get());
    }
};

}

template struct Registered<Vector3toVector2>;
template struct Registered<SetVector2ToVector3>;
template struct Registered<GetDistance2d>;
template struct Registered<GetVector2Distance>;
template struct Registered<RandomVector2>;
template struct Registered<RandomVector2::RandomUnitCircleOption>;
template struct Registered<GetMousePosition>;
template struct Registered<FollowMouse>;
template struct Registered<LockPositionToTarget>;
