#include "engine/render/LineRenderer.h"
#include "engine/core/TypeBuilder.h"

namespace engine {

void LineRenderer::Draw(Batch&) const {}

void LineRenderer::Describe(TypeBuilder<LineRenderer>& type) {
    type.Name("Engine", "LineRenderer");
    type.Base<Renderer>();
    type.Field("shadowCastingMode", &LineRenderer::shadowCastingMode);
    type.Field("receiveShadows", &LineRenderer::receiveShadows);
    type.Field("allowOcclusion", &LineRenderer::allowOcclusion);
    type.Field("motionVectorMode", &LineRenderer::motionVectorMode);
    type.Field("points", &LineRenderer::points);
    type.Field("useWorldSpace", &LineRenderer::useWorldSpace);
    type.Field("loop", &LineRenderer::loop);
    type.Field("widthMultiplier", &LineRenderer::widthMultiplier);
    type.Field("startColor", &LineRenderer::startColor);
    type.Field("cornerVertices", &LineRenderer::cornerVertices);
    type.Field("capVertices", &LineRenderer::capVertices);
    type.Field("alignment", &LineRenderer::alignment);
    type.Field("textureMode", &LineRenderer::textureMode);
    type.Field("generateLightingData", &LineRenderer::generateLightingData);
    type.Field("lightProbeUsage", &LineRenderer::lightProbeUsage);
    type.Field("reflectionProbeUsage", &LineRenderer::reflectionProbeUsage);
    type.Field("widthCurve", &LineRenderer::widthCurve);
}

}

template struct Registered<engine::LineRenderer>;
