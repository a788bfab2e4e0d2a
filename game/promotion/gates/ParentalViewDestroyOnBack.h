#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

struct IParentalGate;
class ParentalViewLoader;

/// Lets the back key close each parental gate, before any screen that lies under it.
class ParentalViewDestroyOnBack : public Component {
public:
    Ref<ParentalViewLoader> parentalViewLoader;

protected:
    void Start() override;

private:
    void AddBackKey(Ref<IParentalGate> gate);

    static void Describe(TypeBuilder<ParentalViewDestroyOnBack>& type);
    friend TypeAccess;
};
