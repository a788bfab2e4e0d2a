#include "engine/render/TrailRenderer.h"
#include <algorithm>
#include <vector>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

namespace engine {

static std::vector<TrailRenderer*> enabledTrails;

TrailRenderer::~TrailRenderer() { std::erase(enabledTrails, this); }

void TrailRenderer::OnEnabled() {
    LineRenderer::OnEnabled();
    Clear();  // a copy comes with the places of its original
    enabledTrails.push_back(this);
}

void TrailRenderer::OnDisabled() {
    LineRenderer::OnDisabled();
    std::erase(enabledTrails, this);
}

void TrailRenderer::Clear() { points.clear(); }

void TrailRenderer::AdvanceAll() {
    for (TrailRenderer* trail : enabledTrails) trail->Advance();
}

void TrailRenderer::Advance() {
    points.insert(points.begin(), Place().WorldPosition());
    points.resize(std::min(points.size(), static_cast<size_t>(Clock::Frames(seconds)) + 1));
}

void TrailRenderer::Describe(TypeBuilder<TrailRenderer>& type) {
    type.Name("Engine", "TrailRenderer");
    type.Base<LineRenderer>();
    type.NeverSaved();
    type.Field("seconds", &TrailRenderer::seconds);
}

}

template struct Registered<engine::TrailRenderer>;
