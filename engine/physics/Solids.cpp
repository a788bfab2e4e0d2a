// What solid colliders become in Box2D, a part of Simulation.
#include <algorithm>
#include <box2d/b2_circle_shape.h>
#include <box2d/b2_edge_shape.h>
#include <box2d/b2_fixture.h>
#include <box2d/b2_polygon_shape.h>
#include <utility>
#include "engine/physics/Collider.h"
#include "engine/physics/Layers.h"
#include "engine/physics/Simulation.h"
#include "engine/physics/search/ColliderIndex.h"

namespace engine {

namespace {

constexpr float Thinnest = 0.005f;  // Box2D joins closer corners, and aborts when fewer than three remain
constexpr float Largest = 1e4f;
constexpr float Reshaped = 5e-4f;  // less is rounding

/// None for the holder of a single fixed collider.
Body* BodyBehind(b2Body& holder) { return reinterpret_cast<Body*>(holder.GetUserData().pointer); }

float WidthOf(std::span<const b2Vec2> corners) {
    float width = Largest;
    for (size_t i = 0; i < corners.size(); ++i) {
        b2Vec2 side = corners[(i + 1) % corners.size()] - corners[i];
        side.Normalize();
        float depth = 0;
        for (b2Vec2 corner : corners) depth = std::max(depth, b2Cross(side, corner - corners[i]));
        width = std::min(width, depth);
    }
    return width;
}

/// Box2D's density is 0 throughout: with any other it would weigh the body itself, and may abort over it.
b2Fixture* AddShape(b2Body& holder, b2Shape& shape, ColliderEntry& entry) {
    b2FixtureDef definition;
    definition.shape = &shape;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&entry);
    return holder.CreateFixture(&definition);
}

b2Fixture* AddPiece(b2Body& holder, std::span<const Vec3> piece, ColliderEntry& entry) {
    std::array<b2Vec2, Convex::MaxCorners> corners;
    int count = 0;
    for (Vec3 corner : piece) {
        if (!(std::abs(corner.x) < Largest && std::abs(corner.y) < Largest && corner.z < Largest)) return nullptr;
        b2Vec2 place(corner.x, corner.y);
        if (std::find(corners.begin(), corners.begin() + count, place) == corners.begin() + count)
            corners[count++] = place;
    }
    float radius = piece.front().z;
    bool isLine = entry.collider->Kind() == ColliderKind::Edge || radius >= Thinnest;
    float length = count >= 3 ? b2Distance(corners[0], corners[count / 2]) : 0;
    if (count >= 3 && WidthOf({corners.data(), static_cast<size_t>(count)}) < std::max(Thinnest, 1e-5f * length)) {
        corners[1] = corners[count / 2];
        count = 2;
    }
    if (count >= 3) {
        b2PolygonShape shape;
        shape.Set(corners.data(), count);
        shape.m_radius += radius;
        return AddShape(holder, shape, entry);
    }
    if (count == 2 && isLine && b2Distance(corners[0], corners[1]) >= Thinnest) {
        b2EdgeShape shape;
        shape.SetTwoSided(corners[0], corners[1]);
        shape.m_radius += radius;
        return AddShape(holder, shape, entry);
    }
    if (count >= 1 && radius >= Thinnest) {
        b2CircleShape shape;
        shape.m_p = corners[0];
        shape.m_radius = radius;
        return AddShape(holder, shape, entry);
    }
    return nullptr;
}

}

void Simulation::Prepare(ColliderEntry& entry) {
    bool isSolid = entry.isOn && !entry.isTrigger;
    b2Body* holder = !entry.body ? nullptr : entry.body->twin ? entry.body->twin->body : nullptr;
    if (!isSolid || (entry.body && !holder)) return Demolish(entry);

    if (entry.holder && (holder ? entry.holder != holder : BodyBehind(*entry.holder) != nullptr)) Demolish(entry);
    if (!entry.holder) {
        if (!holder) {
            b2BodyDef definition;
            b2Vec2 center = entry.box.GetCenter();
            definition.position = {b2Clamp(center.x, -Largest, Largest), b2Clamp(center.y, -Largest, Largest)};
            holder = world.CreateBody(&definition);
        }
        entry.holder = holder;
    }

    corners.clear();
    for (const Convex& piece : entry.pieces)
        for (int i = 0; i < piece.count; ++i) {
            b2Vec2 place = entry.holder->GetLocalPoint({piece.sides[i].corner.x, piece.sides[i].corner.y});
            corners.push_back({place.x, place.y, piece.radius});
        }
    auto isSame = [](const Vec3& a, const Vec3& b) {
        return std::abs(a.x - b.x) + std::abs(a.y - b.y) + std::abs(a.z - b.z) < Reshaped;
    };
    if (!std::equal(corners.begin(), corners.end(), entry.built.begin(), entry.built.end(), isSame)) Build(entry);
    if (entry.body &&
        entry.fixtures.empty()) {  // too small: the body has nothing of it that would tell of the body's end
        entry.holder = nullptr;
        entry.built.clear();
        return;
    }

    if (entry.layer != entry.filteredLayer || entry.awaitsFilter) {
        for (b2Fixture* fixture : entry.fixtures) fixture->Refilter();
        isStirred = true;
    }
    entry.filteredLayer = entry.layer;
    entry.awaitsFilter = false;
    if (entry.holder->GetType() != b2_dynamicBody) WakeAround(entry);
}

void Simulation::Build(ColliderEntry& entry) {
    isStirred = true;
    for (b2Fixture* fixture : entry.fixtures) entry.holder->DestroyFixture(fixture);
    entry.fixtures.clear();
    entry.built = corners;
    size_t first = 0;
    for (const Convex& piece : entry.pieces) {
        if (b2Fixture* fixture = AddPiece(*entry.holder, {&corners[first], static_cast<size_t>(piece.count)}, entry))
            entry.fixtures.push_back(fixture);
        first += static_cast<size_t>(piece.count);
    }
    if (entry.body) Reweigh(*entry.body);
}

void Simulation::Demolish(ColliderEntry& entry) {
    if (!entry.holder) return;
    isStirred = true;
    if (Body* body = BodyBehind(*entry.holder)) {
        for (b2Fixture* fixture : entry.fixtures) entry.holder->DestroyFixture(fixture);
        Reweigh(*body);
    } else {
        world.DestroyBody(entry.holder);
    }
    entry.holder = nullptr;
    entry.fixtures.clear();
    entry.built.clear();
}

/// Box2D leaves a sleeping body alone when something that is not dynamic comes to it.
void Simulation::WakeAround(const ColliderEntry& entry) {
    ColliderIndex::Get().Find(entry.box, LayerMask::All(), [&](const ColliderEntry& other) {
        if (!other.body || !other.body->twin || other.body->bodyType != BodyType::Dynamic) return;
        other.body->twin->body->SetAwake(true);
        isStirred = true;
    });
}

bool Simulation::ShouldCollide(b2Fixture* a, b2Fixture* b) {
    const auto& entryA = *reinterpret_cast<const ColliderEntry*>(a->GetUserData().pointer);
    const auto& entryB = *reinterpret_cast<const ColliderEntry*>(b->GetUserData().pointer);
    return Layers::TouchedBy(entryA.layer).Has(entryB.layer) && !entryA.Passes(entryB);
}

void Simulation::Reweigh(Body& body) {
    if (!std::exchange(body.twin->awaitsWeight, true)) unweighed.push_back(&body);
}

/// Box2D weighs by area; here the mass is given, and the shape only says how it is spread.
void Simulation::Weigh(Body& body) {
    BodyTwin& twin = *body.twin;
    twin.awaitsWeight = false;
    twin.body->SetFixedRotation(body.constraints & Body::FreezeRotation);
    if (body.bodyType != BodyType::Dynamic) return;

    b2MassData whole{0, {0, 0}, 0};
    for (b2Fixture* fixture = twin.body->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
        b2MassData part;
        fixture->GetShape()->ComputeMass(&part, 1);
        whole.mass += part.mass;
        whole.center += part.mass * part.center;
        whole.I += part.I;
    }
    b2MassData mass{body.WeightOf(), {0, 0}, body.WeightOf()};  // without a solid shape it can still be turned
    if (whole.mass > 0) {
        mass.center = (1 / whole.mass) * whole.center;
        mass.I = whole.I * (mass.mass / whole.mass);
        // It aborts when nothing is left of this around the centre, as with a tiny shape far off.
        if (!(mass.I - mass.mass * b2Dot(mass.center, mass.center) > 1e-4f * mass.I)) mass.I = 0;
    }
    twin.body->SetMassData(&mass);
}

}
