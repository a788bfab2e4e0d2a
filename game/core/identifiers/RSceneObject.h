#pragma once
#include "engine/core/Ref.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/identifiers/ZDIdentifierHolder.h"

/// A pointer to an object that survives saving: stored as its number, bound again when the scene
/// starts and after every load.
class RSceneObject : public ZDIdentifierHolder {
public:
    RSceneObject(SceneObject* target = nullptr);
    RSceneObject(const RSceneObject& other);
    RSceneObject& operator=(const RSceneObject& other) = default;
    ~RSceneObject();

    Ref<SceneObject> Target() const;
    void SetTarget(SceneObject* target);  // an object without identifier is logged and changes nothing
    bool IsAssigned() const;

    static void AssignAllSceneObjects(const IdentifierDictionary& identifiersDictionary);

    static void Describe(TypeBuilder<RSceneObject>& type);

private:
    Ref<SceneObject> target;
};
