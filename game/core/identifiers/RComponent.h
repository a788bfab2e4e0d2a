#pragma once
#include <string>
#include <vector>
#include "engine/core/IWriteHooks.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/identifiers/ZDIdentifierHolder.h"

/// A pointer to a component that survives saving: stored as the object's number and the component's
/// type, bound again when the scene starts and after every load.
class RComponent : public ZDIdentifierHolder, public IWriteHooks {
public:
    RComponent(Component* component = nullptr);  // logs an object without identifier and stays empty
    RComponent(const RComponent& other);
    RComponent& operator=(const RComponent& other) = default;
    ~RComponent();

    template <class T> Ref<T> GetTarget() const { return dynamic_cast<T*>(target.Get()); }
    template <class T> bool GetTarget(Ref<T>& fill) const {  // a target of another type is an error
        fill = target ? &dynamic_cast<T&>(*target) : nullptr;
        return fill;
    }
    template <class T> std::vector<Ref<T>> GetTargets() const {  // all of that type on the target's object
        std::vector<Ref<T>> all;
        if (Component* component = target.Get()) component->Owner().AllOn(all);
        return all;
    }
    bool IsAssigned() const;
    const Type* TargetType() const;  // as written; null when no component class has this name

    static void AssignAllComponents(const IdentifierDictionary& identifiersDictionary);

    void BeforeWrite() override;  // brings _typeId up to date

    static void Describe(TypeBuilder<RComponent>& type);

private:
    std::string _typeId;  // saved
    Ref<Component> target;
};
