#pragma once
#include "engine/animation/StateAction.h"
#include "engine/animation/Var.h"
#include "game/core/Engine.h"

/// A machine action that does its work when its state is entered, and has then finished.
class InstantAction : public StateAction {
protected:
    virtual void Act() = 0;

    void Enter() override;

    /// None when the target is missing or has no such component.
    template <class T> Ref<T> ComponentOf(const ObjectTarget& target) const {
        return As<T>(ComponentOf(target, TypeOf<T>()));
    }
    static bool IsEmpty(const Value& value);  // nothing, or a reference to nothing

private:
    Object* ComponentOf(const ObjectTarget& target, const Type& type) const;

    static void Describe(TypeBuilder<InstantAction>& type);
    friend TypeAccess;
};
