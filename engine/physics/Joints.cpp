#include "engine/physics/Joints.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"

namespace engine {

void AnchoredJoint::Describe(TypeBuilder<AnchoredJoint>& type) {
    type.Name("Engine", "AnchoredJoint");
    type.Base<Component>();
    type.Field("anchor", &AnchoredJoint::anchor);
    type.Field("connectedAnchor", &AnchoredJoint::connectedAnchor);
    type.Field("autoConfigureConnectedAnchor", &AnchoredJoint::autoConfigureConnectedAnchor);
    type.Field("breakForce", &AnchoredJoint::breakForce);
    type.Field("breakTorque", &AnchoredJoint::breakTorque);
    type.Field("connectedBody", &AnchoredJoint::connectedBody);
    type.Field("enableCollision", &AnchoredJoint::enableCollision);
}

void DistanceJoint::Describe(TypeBuilder<DistanceJoint>& type) {
    type.Name("Engine", "DistanceJoint");
    type.Base<AnchoredJoint>();
    type.Field("autoConfigureDistance", &DistanceJoint::autoConfigureDistance);
    type.Field("distance", &DistanceJoint::distance);
    type.Field("maxDistanceOnly", &DistanceJoint::maxDistanceOnly);
}

void TargetJoint::Describe(TypeBuilder<TargetJoint>& type) {
    type.Name("Engine", "TargetJoint");
    type.Base<Component>();
    type.Field("anchor", &TargetJoint::anchor);
    type.Field("target", &TargetJoint::target);
    type.Field("autoConfigureTarget", &TargetJoint::autoConfigureTarget);
    type.Field("maxForce", &TargetJoint::maxForce);
    type.Field("dampingRatio", &TargetJoint::dampingRatio);
    type.Field("frequency", &TargetJoint::frequency);
    type.Field("breakForce", &TargetJoint::breakForce);
}

void PlatformEffector::Describe(TypeBuilder<PlatformEffector>& type) {
    type.Name("Engine", "PlatformEffector");
    type.Base<Component>();
    type.Field("useOneWay", &PlatformEffector::useOneWay);
    type.Field("useOneWayGrouping", &PlatformEffector::useOneWayGrouping);
    type.Field("useSideFriction", &PlatformEffector::useSideFriction);
    type.Field("useSideBounce", &PlatformEffector::useSideBounce);
    type.Field("surfaceArc", &PlatformEffector::surfaceArc);
    type.Field("sideArc", &PlatformEffector::sideArc);
    type.Field("rotationalOffset", &PlatformEffector::rotationalOffset);
    type.Field("useColliderMask", &PlatformEffector::useColliderMask);
    type.Field("colliderMask", &PlatformEffector::colliderMask);
}

void AreaEffector::Describe(TypeBuilder<AreaEffector>& type) {
    type.Name("Engine", "AreaEffector");
    type.Base<Component>();
    type.Field("useColliderMask", &AreaEffector::useColliderMask);
    type.Field("useGlobalAngle", &AreaEffector::useGlobalAngle);
    type.Field("forceAngle", &AreaEffector::forceAngle);
    type.Field("forceMagnitude", &AreaEffector::forceMagnitude);
    type.Field("forceVariation", &AreaEffector::forceVariation);
    type.Field("forceTarget", &AreaEffector::forceTarget);
    type.Field("drag", &AreaEffector::drag);
    type.Field("angularDrag", &AreaEffector::angularDrag);
}

void SurfaceEffector::Describe(TypeBuilder<SurfaceEffector>& type) {
    type.Name("Engine", "SurfaceEffector");
    type.Base<Component>();
    type.Field("useColliderMask", &SurfaceEffector::useColliderMask);
    type.Field("colliderMask", &SurfaceEffector::colliderMask);
    type.Field("speed", &SurfaceEffector::speed);
    type.Field("speedVariation", &SurfaceEffector::speedVariation);
    type.Field("forceScale", &SurfaceEffector::forceScale);
    type.Field("useContactForce", &SurfaceEffector::useContactForce);
    type.Field("useFriction", &SurfaceEffector::useFriction);
    type.Field("useBounce", &SurfaceEffector::useBounce);
}

}

template struct Registered<engine::AnchoredJoint>;
template struct Registered<engine::DistanceJoint>;
template struct Registered<engine::TargetJoint>;
template struct Registered<engine::PlatformEffector>;
template struct Registered<engine::AreaEffector>;
template struct Registered<engine::SurfaceEffector>;
