#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class SaveSlotControllerVar;

/// Opens this device's list of slots when it wakes.
class AssignSlotControllersBehaviour : public Component {
public:
    static void Assign(SaveSlotControllerVar& variable);

protected:
    void Wake() override;

private:
    Ref<SaveSlotControllerVar> _saveSlotController;

    static void Describe(TypeBuilder<AssignSlotControllersBehaviour>& type);
    friend TypeAccess;
};
