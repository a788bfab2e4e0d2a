#include "engine/scene/Transform.h"
#include <algorithm>
#include <cmath>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/ChangeList.h"
#include "engine/scene/IPlacer.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/RotationMatrix.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace engine {

namespace {
bool HasNaN(Vec3 v) { return std::isnan(v.x) || std::isnan(v.y) || std::isnan(v.z); }

float InCircle(float degrees) {
    if (degrees >= 0 && degrees < 360) return degrees;
    float turned = degrees < 0 ? degrees + 360 : degrees - 360;
    if (turned < 0 || turned >= 360) turned = std::fmod(turned, 360.0f);
    return turned < 0 ? turned + 360 : turned;
}

RotationMatrix::Axis Signs(Vec3 scale) {
    return {scale.x < 0 ? -1.0 : 1.0, scale.y < 0 ? -1.0 : 1.0, scale.z < 0 ? -1.0 : 1.0};
}
RotationMatrix::Axis operator*(RotationMatrix::Axis a, RotationMatrix::Axis b) {
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}

Vec3 ToFloat(RotationMatrix::Axis a) {
    return {static_cast<float>(a.x), static_cast<float>(a.y), static_cast<float>(a.z)};
}
RotationMatrix::Axis ToDouble(Vec3 a) { return {a.x, a.y, a.z}; }

/// How a transform stands in the world, taken apart. A scale of 0 counts as 1, or nothing could be solved.
struct Stance {
    RotationMatrix rotation;
    RotationMatrix::Axis signs{1, 1, 1};  // which axes are mirrored, apart from the rotation
    RotationMatrix axes;                  // turned and scaled, skewed if need be

    Stance Then(const RotationMatrix& localRotation, Vec3 scale) const {
        RotationMatrix::Axis size{scale.x ? scale.x : 1, scale.y ? scale.y : 1, scale.z ? scale.z : 1};
        return {rotation * localRotation.Mirrored(signs), signs * Signs(scale), axes * localRotation.Scaled(size)};
    }
    /// The local rotation that shows this one in the world.
    RotationMatrix ToLocal(const RotationMatrix& world) const {
        return (rotation.Transposed() * world).Mirrored(signs);
    }
};

template <class F> Stance StanceOf(const Transform* place, F from) {
    if (!place) return {};
    return StanceOf(from(place), from).Then(RotationMatrix::FromAngles(place->Angles()), place->Scale());
}

double Dot(RotationMatrix::Axis a, RotationMatrix::Axis b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
RotationMatrix::Axis Cross(RotationMatrix::Axis a, RotationMatrix::Axis b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

/// Keeps a value that was only changed by rounding, so that nothing drifts.
float Steady(float now, float before, float tolerance) { return std::abs(now - before) <= tolerance ? before : now; }
Vec3 Steady(Vec3 now, Vec3 before, float tolerance) {
    return {Steady(now.x, before.x, tolerance * std::abs(before.x)),
            Steady(now.y, before.y, tolerance * std::abs(before.y)),
            Steady(now.z, before.z, tolerance * std::abs(before.z))};
}
}

Vec3 Transform::Position() const { return placer ? Vec3(placer->LocalXY(), position.z) : position; }

void Transform::SetPosition(Vec3 local) {
    if (HasNaN(local) || (local == position && !placer)) return;
    position = local;
    if (placer) placer->Moved(local);
    MarkChanged();
}

Vec3 Transform::Angles() const { return angles; }

void Transform::SetAngles(Vec3 local) {
    if (HasNaN(local)) return;
    local = {InCircle(local.x), InCircle(local.y), InCircle(local.z)};
    if (local == angles) return;
    angles = local;
    MarkChanged();
}

void Transform::SetScale(Vec3 local) {
    if (HasNaN(local) || local == scale) return;
    scale = local;
    MarkChanged();
}

Quaternion Transform::Rotation() const { return Quaternion::FromAngles(angles); }
void Transform::SetRotation(Quaternion local) { SetAngles(local.Angles()); }

void Transform::Refresh() const {
    if (parent) parent->World();  // whatever lies below a stale one has to be stale
    static const Matrix rest;
    const Matrix& from = From() ? From()->World() : rest;
    Vec3 position = Position();

    if (angles == Vec3() && scale == Vec3(1, 1, 1)) {
        world = from;
    } else {
        RotationMatrix rotation = RotationMatrix::FromAngles(angles).Scaled(ToDouble(scale));
        auto toWorld = [&](RotationMatrix::Axis a) {
            return from.onlyShifts ? ToFloat(a) : from.x * a.x + from.y * a.y + from.z * a.z;
        };
        world.x = toWorld(rotation.x);
        world.y = toWorld(rotation.y);
        world.z = toWorld(rotation.z);
        world.onlyShifts = false;
    }
    world.at = from.ToWorld(position);
    if (frame) world.at.z = position.z;
    isStale = false;
}

void Transform::MarkChanged() {
    if (isStale) return;
    isStale = true;
    if (watchers != std::array<uint8_t, 8>{}) ChangeList::PutOnAll(*this);
    for (Transform* child : children) child->MarkChanged();
    for (Transform* other : framed) other->MarkChanged();
}

Vec3 Transform::WorldPosition() const { return World().at; }

void Transform::SetWorldPosition(Vec3 world) {
    if (HasNaN(world)) return;
    Vec3 local = From() ? From()->ToLocal(world) : world;
    SetPosition({local.x, local.y, frame ? world.z : local.z});
}

Vec3 Transform::ToLocal(Vec3 point) const {
    const Matrix& m = World();
    if (m.onlyShifts) return point - m.at;
    RotationMatrix axes{ToDouble(m.x), ToDouble(m.y), ToDouble(m.z)};
    RotationMatrix::Axis way = ToDouble(point - m.at);
    double volume = Dot(axes.x, Cross(axes.y, axes.z));
    Vec3 flat{m.x == Vec3() ? 0.0f : 1.0f, m.y == Vec3() ? 0.0f : 1.0f, m.z == Vec3() ? 0.0f : 1.0f};
    if (volume == 0) {
        axes = StanceOf(this, [](const Transform* place) { return place->From(); }).axes;
        volume = Dot(axes.x, Cross(axes.y, axes.z));
    }
    Vec3 local = ToFloat({Dot(way, Cross(axes.y, axes.z)) / volume, Dot(way, Cross(axes.z, axes.x)) / volume,
                          Dot(way, Cross(axes.x, axes.y)) / volume});
    return {flat.x ? local.x + 0 : 0, flat.y ? local.y + 0 : 0, flat.z ? local.z + 0 : 0};
}

Vec3 Transform::WorldAngles() const {
    if (!From() || From()->World().onlyShifts) return angles;
    return StanceOf(this, [](const Transform* place) { return place->From(); }).rotation.Angles();
}

void Transform::SetWorldAngles(Vec3 world) {
    if (!From() || From()->World().onlyShifts) return SetAngles(world);
    if (!HasNaN(world))
        SetAngles(StanceOf(From(), [](const Transform* place) { return place->From(); })
                      .ToLocal(RotationMatrix::FromAngles(world))
                      .Angles());
}

Quaternion Transform::WorldRotation() const { return Quaternion::FromAngles(WorldAngles()); }
void Transform::SetWorldRotation(Quaternion world) { SetWorldAngles(world.Angles()); }

Vec3 Transform::WorldScale() const {
    const Matrix& m = World();
    RotationMatrix::Axis signs{1, 1, 1};
    for (const Transform* place = this; place; place = place->From()) signs = signs * Signs(place->scale);
    return ToFloat(signs * RotationMatrix::Axis{Length(ToDouble(m.x)), Length(ToDouble(m.y)), Length(ToDouble(m.z))});
}

void Transform::RotateAround(Vec3 point, float degrees) {
    RotationMatrix rotation = RotationMatrix::FromAngles({0, 0, degrees});
    Vec3 world = WorldPosition();
    SetWorldPosition(point + ToFloat(rotation * ToDouble(world - point)));
    Vec3 before = WorldAngles();
    if (before.x == 0 && before.y == 0) SetWorldAngles({0, 0, before.z + degrees});
    else SetWorldAngles((rotation * RotationMatrix::FromAngles(before)).Angles());
}

bool Transform::IsPartOf(const Transform& whole) const {
    for (const Transform* place = this; place; place = place->parent)
        if (place == &whole) return true;
    return false;
}

void Transform::SetParent(Transform* to, Keep keep) {
    if (!IsAlive() || (to && !to->IsAlive())) ThrowNone(TypeOf<Transform>());  // it would outlive its memory
    if (to == parent) return;
    for (Transform* above = to; above; above = above->parent)
        if (above == this) return Log::Error("An object cannot be put below itself", this);

    const Transform* before = From();
    Vec3 position = Position();
    SceneObject* object = &Owner();
    LifeCycle::Detach(*object);
    bool other = LifeCycle::Attach(*object, to ? &to->Owner() : nullptr, object->InScene());
    if (keep == Keep::World && !frame) KeepWorld(before, position);
    if (placer) placer->ParentChanged();
    if (other) LifeCycle::Follow({&object, 1});
}

void Transform::KeepWorld(const Transform* before, Vec3 position) {
    static const Matrix rest;
    const Matrix& old = before ? before->World() : rest;
    const Matrix& now = parent ? parent->World() : rest;
    bool sameAxes = old.x == now.x && old.y == now.y && old.z == now.z;
    if (sameAxes && old.at == now.at) {
        if (placer) SetPosition(position);  // it counts from more than the parent's origin
        return;
    }
    Vec3 world = old.ToWorld(position);
    if (!sameAxes) {
        auto from = [](const Transform* place) { return place->From(); };
        RotationMatrix localRotation = RotationMatrix::FromAngles(angles);
        Stance above = StanceOf(parent, from), self = StanceOf(before, from).Then(localRotation, scale);

        RotationMatrix rotation = above.ToLocal(self.rotation);
        RotationMatrix::Axis signs = above.signs * self.signs, own = Signs(scale);
        RotationMatrix::Axis swap{1, signs.y * own.y,
                                  signs.z * own.z};  // y and z keep their sign, x takes what remains
        swap.x = swap.y * swap.z;
        rotation = rotation.Scaled(swap);
        signs = signs * swap;

        RotationMatrix unit = above.axes * rotation;  // skew is dropped: each axis keeps its length in the world
        auto size = [](double own, double sign, RotationMatrix::Axis wanted, RotationMatrix::Axis unit) {
            return own == 0 ? 0 : sign * Length(wanted) / Length(unit);
        };
        Vec3 newScale =
            ToFloat({size(scale.x, signs.x, self.axes.x, unit.x), size(scale.y, signs.y, self.axes.y, unit.y),
                     size(scale.z, signs.z, self.axes.z, unit.z)});
        SetAngles(Steady(rotation.Angles(), angles, 1e-6f));
        SetScale(Steady(newScale, scale, 1e-6f));
    }
    SetPosition(parent ? parent->ToLocal(world) : world);
}

Transform* Transform::Child(std::string_view name) const {
    for (Transform* child : children)
        if (child->Owner().name == name) return child;
    return nullptr;
}

int Transform::Index() const {
    if (!parent && !Owner().InScene()) return 0;
    auto find = [&](const auto& siblings, const auto* self) {
        if (lastIndex < siblings.size() && siblings[lastIndex] == self) return;
        lastIndex = static_cast<size_t>(std::ranges::find(siblings, self) - siblings.begin());
    };
    if (parent) find(parent->children, this);
    else find(Owner().InScene()->Roots(), &Owner());
    return static_cast<int>(lastIndex);
}

void Transform::SetIndex(int index) { LifeCycle::Reorder(Owner(), index); }

void Transform::SetFrame(Transform* to) {
    if (to == frame || !IsAlive()) return;
    for (Transform* above = to; above; above = above->parent)
        if (above == this) return Log::Error("An object cannot be placed by what lies below itself", this);
    if (frame) std::erase(frame->framed, this);
    frame = to;
    if (frame) frame->framed.push_back(this);
    MarkChanged();
}

void Transform::SetPlacer(IPlacer* to) {
    placer = to;
    MarkChanged();
}

void Transform::Describe(TypeBuilder<Transform>& type) {
    type.Name("Engine", "Transform");
    type.Base<Component>();
}

}

template struct Registered<engine::Transform>;
