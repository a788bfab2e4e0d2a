#include <algorithm>
#include <stdexcept>
#include "engine/content/ContentCheck.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/LayerMask.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/actions/RepeatableAction.h"
#include "game/kit/Lists.h"

// Machine actions that walk the tree of objects and ask about them.
namespace {

/// Base of the actions that do nothing when their object is missing.
class TreeAction : public InstantAction {
public:
    ObjectTarget sceneObject;

    static void Describe(TypeBuilder<TreeAction>& type) {
        type.Name("Game", "TreeAction");
        type.Base<InstantAction>();
        type.Field("sceneObject", &TreeAction::sceneObject);
    }

protected:
    virtual void ActOn(Transform& place) = 0;

    void Act() final {
        if (Ref<SceneObject> object = sceneObject.Get(*this)) ActOn(object->Place());
    }
    static SceneObject* ObjectOf(Transform* place) { return place ? &place->Owner() : nullptr; }
};

class GetAllChildren : public TreeAction {
public:
    Var<std::vector<Value>> storeChildren;
    Var<int> storeLenght;

    static void Describe(TypeBuilder<GetAllChildren>& type) {
        type.Name("Game", "GetAllChildren");
        type.Base<TreeAction>();
        type.Field("storeChildren", &GetAllChildren::storeChildren);
        type.Field("storeLenght", &GetAllChildren::storeLenght);
    }

protected:
    void ActOn(Transform& place) override {
        std::vector<Value> children;
        for (Transform* child : place.Children()) children.emplace_back(&child->Owner());
        storeChildren.Set(children);
        storeLenght.Set(Kit::Count(children));
    }
};

/// Of the first child that is switched on; 0 when there is none.
class GetActiveChildIndex : public TreeAction {
public:
    Var<int> storeIndex;

    static void Describe(TypeBuilder<GetActiveChildIndex>& type) {
        type.Name("Game", "GetActiveChildIndex");
        type.Base<TreeAction>();
        type.Field("storeIndex", &GetActiveChildIndex::storeIndex);
    }

protected:
    void ActOn(Transform& place) override {
        auto child = std::ranges::find_if(place.Children(), [](Transform* each) { return each->Owner().IsActive(); });
        storeIndex.Set(child == place.Children().end() ? 0 : (*child)->Index());
    }
};

/// The first child of the parent that has the name and the tag; whichever is empty does not count.
class GetBrother : public TreeAction {
public:
    Var<std::string> childName, withTag = std::string("Untagged");
    Var<Ref<SceneObject>> storeResult;

    static void Describe(TypeBuilder<GetBrother>& type) {
        type.Name("Game", "GetBrother");
        type.Base<TreeAction>();
        type.Field("childName", &GetBrother::childName);
        type.Field("withTag", &GetBrother::withTag);
        type.Field("storeResult", &GetBrother::storeResult);
    }

protected:
    virtual bool Matches(const SceneObject& object, const std::string& name, const std::string& tag) const {
        if (name.empty()) return !tag.empty() && object.tag == tag;
        return object.name == name && (tag.empty() || object.tag == tag);
    }

    void ActOn(Transform& place) override {
        const std::string name = childName.Get(), tag = withTag.Get();
        if (Transform* parent = place.Parent())
            for (Transform* child : parent->Children())
                if (Matches(child->Owner(), name, tag)) return storeResult.Set(&child->Owner());
        storeResult.Set(nullptr);
    }
};

/// Unlike `GetBrother` it needs a name, and yet takes one of another name that has the tag.
class GetSibling : public GetBrother {
public:
    static void Describe(TypeBuilder<GetSibling>& type) {
        type.Name("Game", "GetSibling");
        type.Base<GetBrother>();
    }

protected:
    bool Matches(const SceneObject& object, const std::string& name, const std::string& tag) const override {
        if (name.empty()) return false;
        return object.name == name ? tag.empty() || object.tag == tag : tag != "Untagged" && object.tag == tag;
    }
};

const bool isGetBrotherChecked = ContentCheck::Add<GetBrother>([](GetBrother& action, ContentCheck&) {
    auto isEmpty = [](const Var<std::string>& text) { return !text.IsVariable() && text.Get().empty(); };
    if (isEmpty(action.childName) && isEmpty(action.withTag))
        throw std::invalid_argument("Specify Child Name, Tag, or both.");
});

/// The parent's child at an index, which goes round in both directions.
class GetSiblingNum : public TreeAction {
public:
    Var<int> childIndex;
    Var<Ref<SceneObject>> store;

    static void Describe(TypeBuilder<GetSiblingNum>& type) {
        type.Name("Game", "GetSiblingNum");
        type.Base<TreeAction>();
        type.Field("childIndex", &GetSiblingNum::childIndex);
        type.Field("store", &GetSiblingNum::store);
    }

protected:
    void ActOn(Transform& place) override {
        if (!place.Parent()) return store.Set(nullptr);
        const std::vector<Transform*>& siblings = place.Parent()->Children();
        store.Set(ObjectOf(Kit::At(siblings, Kit::Wrapped(childIndex.Get(), Kit::Count(siblings)))));
    }
};

/// Another name for `GetSiblingNum`.
class GetBrotherNum : public GetSiblingNum {
public:
    static void Describe(TypeBuilder<GetBrotherNum>& type) {
        type.Name("Game", "GetBrotherNum");
        type.Base<GetSiblingNum>();
    }
};

class GetNthParent : public TreeAction {
public:
    Var<int> n;  // below 2: the parent
    Var<Ref<SceneObject>> storeResult;

    static void Describe(TypeBuilder<GetNthParent>& type) {
        type.Name("Game", "GetNthParent");
        type.Base<TreeAction>();
        type.Field("n", &GetNthParent::n);
        type.Field("storeResult", &GetNthParent::storeResult);
    }

protected:
    void ActOn(Transform& place) override {
        Transform* ancestor = place.Parent();
        for (int level = 1; level < n.Get() && ancestor; ++level) ancestor = ancestor->Parent();
        storeResult.Set(ObjectOf(ancestor));
    }
};

class CompareLayerMask : public TreeAction {
public:
    LayerMask layerMask;
    Var<bool> checkParentLayer;
    std::string equalEvent, notEqualEvent;

    static void Describe(TypeBuilder<CompareLayerMask>& type) {
        type.Name("Game", "CompareLayerMask");
        type.Base<TreeAction>();
        type.Field("layerMask", &CompareLayerMask::layerMask);
        type.Field("checkParentLayer", &CompareLayerMask::checkParentLayer);
        type.Field("equalEvent", &CompareLayerMask::equalEvent);
        type.Field("notEqualEvent", &CompareLayerMask::notEqualEvent);
    }

protected:
    void ActOn(Transform& place) override {
        if (SceneObject* object = ObjectOf(checkParentLayer.Get() ? place.Parent() : &place))
            SendEvent(layerMask.Has(object->Layer()) ? equalEvent : notEqualEvent);
    }
};

/// Of a named object, never the machine's own. None counts as not active.
class SceneObjectIsActive : public RepeatableAction {
public:
    enum class WhereIsActive { self, inHierarchy };

    WhereIsActive whereIsActive = WhereIsActive::self;
    ObjectTarget sceneObject;
    std::string isActive, isNotActive;

    static void Describe(TypeBuilder<SceneObjectIsActive>& type) {
        type.Name("Game", "SceneObjectIsActive");
        type.Base<RepeatableAction>();
        type.Field("whereIsActive", &SceneObjectIsActive::whereIsActive);
        type.Field("sceneObject", &SceneObjectIsActive::sceneObject);
        type.Field("isActive", &SceneObjectIsActive::isActive);
        type.Field("isNotActive", &SceneObjectIsActive::isNotActive);
    }

protected:
    void Act() override {
        Ref<SceneObject> object = sceneObject.Explicit();
        bool isOn =
            object && (whereIsActive == WhereIsActive::self ? object->IsActive() : object->IsActiveInHierarchy());
        SendEvent(isOn ? isActive : isNotActive);
    }
};

void Describe(TypeBuilder<SceneObjectIsActive::WhereIsActive>& type) {
    type.Name("Game", "SceneObjectIsActive+WhereIsActive");
    type.Choice("self", SceneObjectIsActive::WhereIsActive::self);
    type.Choice("inHierarchy", SceneObjectIsActive::WhereIsActive::inHierarchy);
}

}

template struct Registered<TreeAction>;
template struct Registered<GetAllChildren>;
template struct Registered<GetActiveChildIndex>;
template struct Registered<GetBrother>;
template struct Registered<GetSibling>;
template struct Registered<GetSiblingNum>;
template struct Registered<GetBrotherNum>;
template struct Registered<GetNthParent>;
template struct Registered<CompareLayerMask>;
template struct Registered<SceneObjectIsActive>;
template struct Registered<SceneObjectIsActive::WhereIsActive>;
