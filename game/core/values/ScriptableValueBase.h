#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

/// A value asset whose type does not matter to the reader.
class ScriptableValueBase : public Asset {
public:
    Event<ScriptableValueBase*> BaseValueChanged;

    virtual void ForceNotifyValueChanged() = 0;
    virtual const Type& GetValueType() const = 0;
    virtual engine::Value GetValue() const = 0;
    virtual void SetValue(const engine::Value& ob) = 0;  // of that very type, else an error

    bool TrySetValue(const engine::Value& ob);  // converts numbers and texts; false: nothing fits, nothing changed
    void SendChangedEvent() { BaseValueChanged.Raise(this); }

private:
    static void Describe(TypeBuilder<ScriptableValueBase>& type);
    friend TypeAccess;
};
