#include "game/fairy/water/WaterWipe.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/kit/Maths.h"

constexpr float WipePlane = -32000, WipeTilt = 5, WipeSeconds = 1;

WaterWipe::WaterWipe(Way way, SpriteRenderer* water, ParticleSystem* splash, Vec2 minMaxY)
    : way(way), water(water), splash(splash), foot(minMaxY.x), top(minMaxY.y) {
    if (water) water->Place().SetAngles({way == FallIn ? WipeTilt : -WipeTilt, 0, water->Place().Angles().z});
    PutSplash(top);  // an earlier run may have been cut short
    if (splash) splash->Play();
}

float WaterWipe::Progress() const { return static_cast<float>(frame) / static_cast<float>(Clock::Frames(WipeSeconds)); }

bool WaterWipe::Step() {
    if (Progress() >= 1) {
        PutSplash(top);
        return false;
    }
    ++frame;
    PutWater(WipePlane + (way == FallIn ? Progress() : -Progress()));
    // The splash aims far below the foot, so that it keeps pace with the water's edge.
    float height = Kit::Mix(top, foot - (way == FallIn ? 7 : 9), Progress());
    PutSplash(height);
    if (splash && height < foot) splash->Stop();
    return true;
}

void WaterWipe::PutWater(float depth) {
    if (!water) return;
    Vec3 place = water->Place().Position();
    water->Place().SetPosition({place.x, place.y, depth});
}

void WaterWipe::PutSplash(float height) {
    if (!splash) return;
    Vec3 place = splash->Place().WorldPosition();
    splash->Place().SetWorldPosition({place.x, height, place.z});
}
