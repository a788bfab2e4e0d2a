#include "engine/render/MeshRenderer.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Mesh.h"
#include "engine/render/gl/Batch.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

void MeshRenderer::Draw(Batch& batch) const {
    if (mesh) batch.Triangles(*mesh);
}

void MeshRenderer::Describe(TypeBuilder<MeshRenderer>& type) {
    type.Name("Engine", "MeshRenderer");
    type.Base<Renderer>();
    type.Field("mesh", &MeshRenderer::mesh);
    type.Field("lightProbeUsage", &MeshRenderer::lightProbeUsage);
    type.Field("reflectionProbeUsage", &MeshRenderer::reflectionProbeUsage);
    type.Field("probeAnchor", &MeshRenderer::probeAnchor);
    type.Field("shadowCastingMode", &MeshRenderer::shadowCastingMode);
    type.Field("receiveShadows", &MeshRenderer::receiveShadows);
    type.Field("motionVectorMode", &MeshRenderer::motionVectorMode);
    type.Field("lightProbeVolume", &MeshRenderer::lightProbeVolume);
}

void Mesh::Describe(TypeBuilder<Mesh>& type) {
    type.Name("Engine", "Mesh");
    type.Base<Asset>();
    type.Field("points", &Mesh::points);
    type.Field("uv", &Mesh::uv);
    type.Field("triangles", &Mesh::triangles);
}

}

template struct Registered<engine::Mesh>;
template struct Registered<engine::MeshRenderer>;
