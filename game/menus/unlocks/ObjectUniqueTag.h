#pragma once
#include "game/menus/unlocks/ScriptableObjectWithID.h"
#include "game/menus/unlocks/WeakObjectDatabase.h"

/// Names one piece of lockable content and says whether it is open. To make that last beyond this run of the app,
/// go through `PersistentUnlockTagsBehaviour`.
class ObjectUniqueTag : public ScriptableObjectWithID {
public:
    Event<bool> OnUnlockedStatusChanged;

    static WeakObjectDatabase<ObjectUniqueTag>& Database();
    ~ObjectUniqueTag() override { Database().Remove(this); }

    bool IsUnlocked() const { return _isUnlocked; }
    void SetIsUnlocked(bool value);  // errors of listeners are logged

protected:
    void OnEnabled() override { Database().Add(this); }

private:
    bool _isUnlocked = false;

    static void Describe(TypeBuilder<ObjectUniqueTag>& type);
    friend TypeAccess;
};
