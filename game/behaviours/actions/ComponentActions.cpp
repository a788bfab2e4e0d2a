#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/actions/RepeatableAction.h"
#include "game/kit/Lists.h"

// Machine actions that find components and switch them. They seek the class that the receiving variable is declared
// with.
namespace {

enum class GetComponentType { InParent, Self, InChildren };

void Describe(TypeBuilder<GetComponentType>& type) {
    type.Name("Game", "GetComponent2+GetComponentType");
    type.Choice("InParent", GetComponentType::InParent);
    type.Choice("Self", GetComponentType::Self);
    type.Choice("InChildren", GetComponentType::InChildren);
}

std::vector<Ref<Component>> FindComponents(const SceneObject& from, GetComponentType where, const Type* type,
                                           bool includeInactives) {
    std::vector<Ref<Component>> found;
    switch (where) {
    case GetComponentType::InParent: from.AllAbove(found); break;
    case GetComponentType::Self: from.AllOn(found); break;
    case GetComponentType::InChildren: from.AllBelow(found, includeInactives ? Inactive::Include : Inactive::Skip);
    }
    std::erase_if(found, [&](const Ref<Component>& each) { return !type || !Cast(each, *type); });
    return found;
}

/// The first one on, above or below the object of another component, or else of the machine.
class GetComponent2 : public RepeatableAction {
public:
    GetComponentType type = GetComponentType::InParent;
    Var<Ref<Object>> targetObject;
    bool includeInactives = false;
    Var<Ref<Object>> storeComponent;

    static void Describe(TypeBuilder<GetComponent2>& builder) {
        builder.Name("Game", "GetComponent2");
        builder.Base<RepeatableAction>();
        builder.Field("type", &GetComponent2::type).WasNamed("where");  // in a file, "type" names the action
        builder.Field("targetObject", &GetComponent2::targetObject);
        builder.Field("includeInactives", &GetComponent2::includeInactives);
        builder.Field("storeComponent", &GetComponent2::storeComponent);
    }

protected:
    void Act() override {
        Ref<Component> start = As<Component>(targetObject.Get());
        if (targetObject.IsBound() && !start) return;
        const SceneObject& from = start ? start->Owner() : Owner();
        storeComponent.Set(Kit::At(FindComponents(from, type, storeComponent.DeclaredType(), includeInactives), 0));
    }
};

class GetComponentInChildren : public RepeatableAction {
public:
    ObjectTarget sceneObject;
    bool includeInactives = false;
    Var<Ref<Object>> storeComponent;

    static void Describe(TypeBuilder<GetComponentInChildren>& type) {
        type.Name("Game", "GetComponentInChildren");
        type.Base<RepeatableAction>();
        type.Field("sceneObject", &GetComponentInChildren::sceneObject);
        type.Field("includeInactives", &GetComponentInChildren::includeInactives);
        type.Field("storeComponent", &GetComponentInChildren::storeComponent);
    }

protected:
    void Act() override {
        Ref<SceneObject> from = sceneObject.Get(*this);
        if (!from) return;
        auto all = FindComponents(*from, GetComponentType::InChildren, storeComponent.DeclaredType(), includeInactives);
        storeComponent.Set(Kit::At(all, 0));
    }
};

class GetComponentsInChildren : public RepeatableAction {
public:
    ObjectTarget sceneObject;
    bool includeInactives = false;
    Var<std::vector<Value>> storeComponent;

    static void Describe(TypeBuilder<GetComponentsInChildren>& type) {
        type.Name("Game", "GetComponentsInChildren");
        type.Base<RepeatableAction>();
        type.Field("sceneObject", &GetComponentsInChildren::sceneObject);
        type.Field("includeInactives", &GetComponentsInChildren::includeInactives);
        type.Field("storeComponent", &GetComponentsInChildren::storeComponent);
    }

protected:
    void Act() override {
        Ref<SceneObject> from = sceneObject.Get(*this);
        if (!from) return;
        auto all = FindComponents(*from, GetComponentType::InChildren, storeComponent.DeclaredType(), includeInactives);
        storeComponent.Set(std::vector<Value>(all.begin(), all.end()));
    }
};

class ActivateAComponent : public InstantAction {
public:
    Var<Ref<Object>> toActivate;
    Var<bool> activate;

    static void Describe(TypeBuilder<ActivateAComponent>& type) {
        type.Name("Game", "ActivateAComponent");
        type.Base<InstantAction>();
        type.Field("toActivate", &ActivateAComponent::toActivate);
        type.Field("activate", &ActivateAComponent::activate);
    }

protected:
    void Act() override {
        if (Ref<Component> component = As<Component>(toActivate.Get())) component->SetEnabled(activate.Get());
    }
};

class MakeComponentNull : public InstantAction {
public:
    Var<Ref<Object>> toNullify;

    static void Describe(TypeBuilder<MakeComponentNull>& type) {
        type.Name("Game", "MakeComponentNull");
        type.Base<InstantAction>();
        type.Field("toNullify", &MakeComponentNull::toNullify);
    }

protected:
    void Act() override { toNullify.Set(nullptr); }
};

/// Moves a scene object from an object variable into a variable for scene objects.
class SetObjectToSceneObject : public InstantAction {
public:
    Var<Ref<Object>> theObject;
    Var<Ref<SceneObject>> storeSceneObject;

    static void Describe(TypeBuilder<SetObjectToSceneObject>& type) {
        type.Name("Game", "SetObjectToSceneObject");
        type.Base<InstantAction>();
        type.Field("theObject", &SetObjectToSceneObject::theObject);
        type.Field("storeSceneObject", &SetObjectToSceneObject::storeSceneObject);
    }

protected:
    void Act() override { storeSceneObject.Set(As<SceneObject>(theObject.Get())); }
};

/// The object that a component is on.
class StoreSceneObject : public InstantAction {
public:
    Var<Ref<Object>> component;
    Var<Ref<SceneObject>> sceneObject;

    static void Describe(TypeBuilder<StoreSceneObject>& type) {
        type.Name("Game", "StoreSceneObject");
        type.Base<InstantAction>();
        type.Field("component", &StoreSceneObject::component);
        type.Field("sceneObject", &StoreSceneObject::sceneObject);
    }

protected:
    void Act() override {
        if (Ref<Component> part = As<Component>(component.Get())) sceneObject.Set(&part->Owner());
    }
};

/// Width and height of the polygon collider of a named object. Without one it does not finish.
class GetPolygonColliderBounds : public StateAction {
public:
    ObjectTarget component;
    Var<Vec2> bounds;

    static void Describe(TypeBuilder<GetPolygonColliderBounds>& type) {
        type.Name("Game", "GetPolygonColliderBounds");
        type.Base<StateAction>();
        type.Field("component", &GetPolygonColliderBounds::component);
        type.Field("bounds", &GetPolygonColliderBounds::bounds);
    }

protected:
    void Enter() override {
        Ref<SceneObject> object = component.Explicit();
        Ref<PolygonCollider> collider = object ? object->Get<PolygonCollider>() : nullptr;
        if (!collider) return;
        const Box box = collider->Bounds();
        bounds.Set({2 * box.extents.x, 2 * box.extents.y});
        Finish();
    }
};

}

template struct Registered<GetComponentType>;
template struct Registered<GetComponent2>;
template struct Registered<GetComponentInChildren>;
template struct Registered<GetComponentsInChildren>;
template struct Registered<ActivateAComponent>;
template struct Registered<MakeComponentNull>;
template struct Registered<SetObjectToSceneObject>;
template struct Registered<StoreSceneObject>;
template struct Registered<GetPolygonColliderBounds>;
