#include "game/core/identifiers/RSceneObject.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
std::vector<RSceneObject*>& ReferencedSceneObjects() {
    static std::vector<RSceneObject*> referencedSceneObjects;
    return referencedSceneObjects;
}
}

RSceneObject::RSceneObject(SceneObject* target) {
    ReferencedSceneObjects().push_back(this);
    SetTarget(target);
}

RSceneObject::RSceneObject(const RSceneObject& other) : ZDIdentifierHolder(other), target(other.target) {
    ReferencedSceneObjects().push_back(this);
}

RSceneObject::~RSceneObject() { std::erase(ReferencedSceneObjects(), this); }

Ref<SceneObject> RSceneObject::Target() const { return target; }

void RSceneObject::SetTarget(SceneObject* object) {
    if (!object) return;
    if (Ref<ZDIdentifier> identifier = ZDUtilities::GetIdentifier(*object)) {
        target = object;
        ObjectID = identifier->ID;
    }
}

bool RSceneObject::IsAssigned() const { return target; }

void RSceneObject::AssignAllSceneObjects(const IdentifierDictionary& identifiersDictionary) {
    for (RSceneObject* reference : ReferencedSceneObjects()) {
        auto found = identifiersDictionary.find(reference->ObjectID);
        if (found != identifiersDictionary.end() && found->second) reference->target = &found->second->Owner();
    }
}

void RSceneObject::Describe(TypeBuilder<RSceneObject>& type) {
    type.Name("Game", "Zandrel.Core.RSceneObject");
    type.Field("ObjectID", &RSceneObject::ObjectID);
}
template struct Registered<RSceneObject>;
