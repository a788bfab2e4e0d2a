#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

struct IParentalGate;
class ParentalViewLoader;
class ScriptableHandle;

/// Lets each parental gate hold a share of a counter while it is up.
class ParentalShownGetHandle : public Component {
public:
    Ref<ParentalViewLoader> _parentalViewLoader;
    Ref<ScriptableHandle> _scriptableRefCounter;

protected:
    void Start() override;

private:
    void AddShare(Ref<IParentalGate> gate);

    static void Describe(TypeBuilder<ParentalShownGetHandle>& type);
    friend TypeAccess;
};
