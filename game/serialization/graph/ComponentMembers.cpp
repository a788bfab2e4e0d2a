#include "game/serialization/graph/ComponentMembers.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/physics/HingeJoint.h"
#include "engine/physics/Joints.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SpriteMask.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/render/order/SortingLayers.h"
#include "engine/render/text/TextMesh.h"
#include "engine/ui/UIRectangle.h"

// Numbers and widths are file format: change none, and give a removed one to nobody else.

using Width = MemberAdder::Width;

struct StoredMember {
    int32_t number;
    const char* name;  // as described
    Width width = Width::Whole;
};

static void AddAll(MemberAdder& add, std::initializer_list<StoredMember> members) {
    for (const StoredMember& member : members) add.AddProperty(member.number, member.name, member.width);
}

static void AnimatorMembers(MemberAdder& add) {
    AddAll(add, {{1, "controller"},
                 {2, "rootPosition"},
                 {3, "rootRotation"},
                 {4, "applyRootMotion"},
                 {5, "layersAffectMassCentre"},
                 {6, "logWarnings"},
                 {7, "fireEvents"},
                 {9, "feetPivotActive"},
                 {10, "speed"},
                 {11, "recorderStartTime"},
                 {12, "recorderStopTime"},
                 {13, "updateMode"},
                 {14, "cullingMode"}});
}

static void AudioSourceMembers(MemberAdder& add) {
    AddAll(add, {{1, "mute"},
                 {2, "bypassEffects"},
                 {3, "bypassListenerEffects"},
                 {4, "bypassReverbZones"},
                 {5, "playOnAwake"},
                 {6, "loop"},
                 {7, "priority"},
                 {8, "volume"},
                 {9, "pitch"},
                 {10, "stereoPan"},
                 {11, "spatialBlend"},
                 {12, "reverbZoneMix"},
                 {13, "dopplerLevel"},
                 {14, "spread"},
                 {15, "rolloff", Width::Byte},
                 {16, "minDistance"},
                 {17, "maxDistance"},
                 {19, "clip"},
                 {20, "outputMixerGroup"}});
}

/// Switches that are off in the file leave the collider as it is.
template <class T, int Last> static void AddColliderFlags(MemberAdder& add) {
    add.AddField<T, uint8_t>(
        2,
        [](const T& collider) {
            int flags = collider.IsTrigger() | collider.usedByEffector << 1 | collider.usedByComposite << 2 |
                        collider.autoTiling << 3;
            return static_cast<uint8_t>(flags & (2 * Last - 1));
        },
        [](T& collider, const uint8_t& flags) {
            if (flags & 1) collider.SetTrigger(true);
            if (flags & 2) collider.usedByEffector = true;
            if (flags & 4 & (2 * Last - 1)) collider.usedByComposite = true;
            if (flags & 8 & (2 * Last - 1)) collider.autoTiling = true;
        });
}

static void BoxColliderMembers(MemberAdder& add) {
    AddColliderFlags<BoxCollider, 8>(add);
    AddAll(add, {{1, "material"}, {6, "offset"}, {7, "size"}, {8, "edgeRadius"}});
}

static void CapsuleColliderMembers(MemberAdder& add) {
    AddColliderFlags<CapsuleCollider, 4>(add);
    AddAll(add, {{1, "material"}, {5, "direction"}, {6, "offset"}, {7, "size"}});
}

static void CircleColliderMembers(MemberAdder& add) {
    AddColliderFlags<CircleCollider, 2>(add);
    AddAll(add, {{1, "material"}, {5, "offset"}, {6, "radius"}});
}

static void EdgeColliderMembers(MemberAdder& add) {
    AddColliderFlags<EdgeCollider, 2>(add);
    AddAll(add, {{1, "material"}, {5, "offset"}, {6, "edgeRadius"}, {7, "points"}});
}

static void PolygonColliderMembers(MemberAdder& add) {
    AddColliderFlags<PolygonCollider, 8>(add);
    AddAll(add, {{1, "material"}, {6, "offset"}});
    add.AddField<PolygonCollider, std::vector<Vec2>>(  // the first outline; the others are not stored
        7, [](const auto& collider) { return collider.Paths().empty() ? std::vector<Vec2>() : collider.Paths()[0]; },
        [](auto& collider, const auto& points) { collider.SetPaths({points}); });
}

template <class T> static void AddColliderMask(MemberAdder& add, int32_t number) {
    add.AddField<T, int32_t>(
        number, [](const T& effector) { return effector.colliderMask.bits; },
        [](T& effector, const int32_t& bits) { effector.colliderMask = {bits}; });
}

static void PlatformEffectorMembers(MemberAdder& add) {
    AddAll(add, {{1, "useOneWay"},
                 {2, "useOneWayGrouping"},
                 {3, "useSideFriction"},
                 {4, "useSideBounce"},
                 {5, "surfaceArc"},
                 {6, "sideArc"},
                 {7, "rotationalOffset"},
                 {8, "useColliderMask"}});
    AddColliderMask<PlatformEffector>(add, 9);
}

static void AreaEffectorMembers(MemberAdder& add) {
    AddAll(add, {{1, "useColliderMask"},
                 {2, "useGlobalAngle"},
                 {3, "forceAngle"},
                 {4, "forceMagnitude"},
                 {5, "forceVariation"},
                 {6, "forceTarget"},
                 {7, "drag"},
                 {8, "angularDrag"}});
}

static void SurfaceEffectorMembers(MemberAdder& add) {
    AddAll(add, {{1, "useColliderMask"},
                 {3, "speed"},
                 {4, "speedVariation"},
                 {5, "forceScale"},
                 {6, "useContactForce"},
                 {7, "useFriction"},
                 {8, "useBounce"}});
    AddColliderMask<SurfaceEffector>(add, 2);
}

static void AnchoredJointMembers(MemberAdder& add) {
    AddAll(add, {{1, "anchor"},
                 {2, "connectedAnchor"},
                 {3, "autoConfigureConnectedAnchor"},
                 {4, "breakForce"},
                 {5, "breakTorque"},
                 {6, "connectedBody"},
                 {7, "enableCollision"}});
}

static void DistanceJointMembers(MemberAdder& add) {
    AddAll(add, {{1, "enableCollision"},
                 {2, "connectedBody"},
                 {3, "autoConfigureConnectedAnchor"},
                 {4, "anchor"},
                 {5, "connectedAnchor"},
                 {6, "autoConfigureDistance"},
                 {7, "distance"},
                 {8, "maxDistanceOnly"},
                 {9, "breakForce"}});
}

static void HingeJointMembers(MemberAdder& add) {
    AddAll(add, {{1, "motorSpeed"},
                 {2, "maxMotorTorque"},
                 {3, "useMotor"},
                 {4, "lowerAngle"},
                 {5, "upperAngle"},
                 {6, "useLimits"},
                 {7, "anchor"},
                 {8, "connectedAnchor"},
                 {9, "autoConfigureConnectedAnchor"},
                 {10, "breakForce"},
                 {11, "breakTorque"},
                 {12, "connectedBody"},
                 {13, "enableCollision"}});
}

static void TargetJointMembers(MemberAdder& add) {
    AddAll(add, {{1, "anchor"},
                 {2, "target"},
                 {3, "autoConfigureTarget"},
                 {4, "maxForce"},
                 {5, "dampingRatio"},
                 {6, "frequency"},
                 {7, "breakForce"}});
}

static void BodyMembers(MemberAdder& add) {
    AddAll(add, {{1, "bodyType"},
                 {2, "material"},
                 {3, "simulated"},
                 {4, "autoMass"},
                 {5, "mass"},
                 {6, "linearDrag"},
                 {7, "angularDrag"},
                 {8, "gravityScale"},
                 {9, "collisionMode"},
                 {10, "sleepMode"},
                 {11, "interpolation"},
                 {12, "constraints"}});
}

static void AddRendererSwitch(MemberAdder& add, int32_t number) {
    add.AddField<Component, bool>(
        number, [](const Component& renderer) { return renderer.IsEnabled(); },
        [](Component& renderer, const bool& enabled) { renderer.SetEnabled(enabled); });
}

static void AddMaterials(MemberAdder& add, int32_t number) {  // the format allows several
    using Materials = std::vector<Ref<Material>>;
    add.AddField<Renderer, Materials>(
        number, [](const Renderer& renderer) { return Materials{renderer.sharedMaterial}; },
        [](Renderer& renderer, const Materials& materials) {
            renderer.sharedMaterial = materials.empty() ? nullptr : materials[0];
        });
}

static void LineRendererMembers(MemberAdder& add) {
    AddAll(add, {{1, "shadowCastingMode"},
                 {2, "receiveShadows"},
                 {3, "allowOcclusion"},
                 {4, "motionVectorMode"},
                 {7, "useWorldSpace"},
                 {8, "loop"},
                 {9, "widthMultiplier"},
                 {10, "startColor"},
                 {11, "cornerVertices"},
                 {12, "capVertices"},
                 {13, "alignment"},
                 {14, "textureMode"},
                 {15, "generateLightingData"},
                 {17, "sortingOrder"},
                 {18, "lightProbeUsage"},
                 {19, "reflectionProbeUsage"},
                 {20, "widthCurve"}});
    AddMaterials(add, 5);
    add.AddArrayField<&LineRenderer::points>(6);
    add.AddField<LineRenderer, std::string>(
        16, [](const auto& line) { return SortingLayers::Name(line.sortingLayer); },
        [](auto& line, const auto& name) { line.sortingLayer = SortingLayers::Number(name); });
    AddRendererSwitch(add, 21);
}

static void MeshRendererMembers(MemberAdder& add) {
    AddAll(add, {{1, "lightProbeUsage"},
                 {2, "reflectionProbeUsage"},
                 {3, "probeAnchor"},
                 {4, "shadowCastingMode"},
                 {5, "receiveShadows"},
                 {7, "motionVectorMode"},
                 {9, "lightProbeVolume"},
                 {11, "mesh"},
                 {12, "sortingLayer"},
                 {13, "sortingOrder", Width::Int16}});
    AddMaterials(add, 8);
    AddRendererSwitch(add, 10);
}

static void TextMeshMembers(MemberAdder& add) {
    AddAll(add, {{1, "text"},
                 {2, "offsetZ"},
                 {3, "characterSize"},
                 {4, "lineSpacing"},
                 {5, "anchor"},
                 {6, "alignment"},
                 {7, "tabSize"},
                 {8, "fontSize"},
                 {9, "fontStyle"},
                 {10, "richText"},
                 {11, "font"},
                 {12, "color"},
                 {13, "sortingLayer"},
                 {14, "sortingOrder", Width::Int16},
                 {15, "material"}});
    AddRendererSwitch(add, 16);
}

static void SortingGroupMembers(MemberAdder& add) {
    AddAll(add, {{1, "sortingLayer"}, {2, "sortingOrder", Width::Int16}});
}

static void SpriteMaskMembers(MemberAdder& add) {
    AddAll(add, {{1, "alphaCutoff"},
                 {2, "customRange"},
                 {4, "frontSortingLayer"},
                 {5, "frontSortingOrder"},
                 {6, "backSortingLayer"},
                 {7, "backSortingOrder"},
                 {8, "sprite"}});
}

static void SpriteRendererMembers(MemberAdder& add) {
    AddAll(add, {{1, "color"},
                 {2, "flipX"},
                 {3, "flipY"},
                 {4, "material"},
                 {5, "drawMode", Width::Byte},
                 {6, "sortingLayer"},
                 {7, "sortingOrder", Width::Int16},
                 {8, "maskInteraction", Width::Byte},
                 {9, "sprite"},
                 {11, "size"},
                 {12, "tileMode", Width::Byte},
                 {13, "adaptiveModeThreshold"},
                 {14, "liquid"}});
    AddRendererSwitch(add, 10);
}

using ComponentMembers::RectangleMembers;

ComponentMembers::List ComponentMembers::Find(const Type& type) {
    static const std::pair<const Type*, List> lists[] = {{&TypeOf<Animator>(), AnimatorMembers},
                                                         {&TypeOf<AudioSource>(), AudioSourceMembers},
                                                         {&TypeOf<BoxCollider>(), BoxColliderMembers},
                                                         {&TypeOf<CapsuleCollider>(), CapsuleColliderMembers},
                                                         {&TypeOf<CircleCollider>(), CircleColliderMembers},
                                                         {&TypeOf<EdgeCollider>(), EdgeColliderMembers},
                                                         {&TypeOf<PolygonCollider>(), PolygonColliderMembers},
                                                         {&TypeOf<PlatformEffector>(), PlatformEffectorMembers},
                                                         {&TypeOf<AreaEffector>(), AreaEffectorMembers},
                                                         {&TypeOf<SurfaceEffector>(), SurfaceEffectorMembers},
                                                         {&TypeOf<AnchoredJoint>(), AnchoredJointMembers},
                                                         {&TypeOf<DistanceJoint>(), DistanceJointMembers},
                                                         {&TypeOf<HingeJoint>(), HingeJointMembers},
                                                         {&TypeOf<TargetJoint>(), TargetJointMembers},
                                                         {&TypeOf<Body>(), BodyMembers},
                                                         {&TypeOf<LineRenderer>(), LineRendererMembers},
                                                         {&TypeOf<MeshRenderer>(), MeshRendererMembers},
                                                         {&TypeOf<TextMesh>(), TextMeshMembers},
                                                         {&TypeOf<SortingGroup>(), SortingGroupMembers},
                                                         {&TypeOf<SpriteMask>(), SpriteMaskMembers},
                                                         {&TypeOf<SpriteRenderer>(), SpriteRendererMembers},
                                                         {&TypeOf<UIRectangle>(), RectangleMembers}};
    for (auto& [owner, list] : lists)
        if (owner == &type) return list;
    return nullptr;
}
