#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class RefCounter;
class ScriptableHandle;

/// Does something while a shared counter is above zero and undoes it afterwards, also when it dies.
class HandleExecuteAction : public Component {
protected:
    void Start() override;
    void OnDestroyed() override;

    virtual void Do() = 0;
    virtual void Undo() = 0;

private:
    Ref<ScriptableHandle> _handle;  // saved
    bool _done = false;

    void CountChanged(RefCounter* counter, uint32_t count);

    static void Describe(TypeBuilder<HandleExecuteAction>& type);
    friend TypeAccess;
};
