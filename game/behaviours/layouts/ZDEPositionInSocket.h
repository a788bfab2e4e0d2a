#pragma once
#include <vector>
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

/// Gives each thing that the socket beside it expects a place of its own, as in a shape sorter, and refuses all others.
class ZDEPositionInSocket : public ZDBehaviour {
public:
    struct RSceneObjectTransformPair {
        RSceneObject receivedID;
        Ref<Transform> receivedTransform;  // the thing takes its place, angles and scale
        static void Describe(TypeBuilder<RSceneObjectTransformPair>& type);
    };

    std::vector<RSceneObjectTransformPair> rmgList;

    Ref<Transform> GetTransformFromRSceneObject(ZDDraggableObject* draggable) const;  // where it belongs, or none
    bool ShouldBeIgnored(ZDDraggableObject* draggable, Vec2 position);

protected:
    void Start() override;

private:
    Ref<ZDSocket> sock;

    const RSceneObjectTransformPair* PairOf(ZDDraggableObject* draggable) const;
    void HandleReceive(Object* sender, ZDDraggableObject* draggable);
    Routine YPlaceWhatIsThere();

    static void Describe(TypeBuilder<ZDEPositionInSocket>& type);
    friend TypeAccess;
};
