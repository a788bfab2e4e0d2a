#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// The settings of a flight for the owl. They are stored only: the owl stays on its perch.
class ZDCFairyOwl : public ZDBehaviour {
public:
    Vec2 minMaxX{}, minMaxY{};
    Ref<ParticleSystem> feathers;
    float maxTime = 0;
    std::vector<Vec2> roadList;
    Vec2 beginPosition{};
    Ref<LineRenderer> lr;

private:
    static void Describe(TypeBuilder<ZDCFairyOwl>& type);
    friend TypeAccess;
};
