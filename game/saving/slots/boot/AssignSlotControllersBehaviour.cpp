#include "game/saving/slots/boot/AssignSlotControllersBehaviour.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "game/saving/slots/local/SaveSlotControllerVar.h"

void AssignSlotControllersBehaviour::Assign(SaveSlotControllerVar& variable) {
    std::string folder = Files::Join(Files::Persistent(), "LocalSaves");
    auto controller = std::make_shared<SaveSlotController>(folder);
    try {
        Files::CreateFolder(folder);
    } catch (...) {  // a full disk must not end the boot: the failed listing leaves an empty list to play with
        Log::Try([&] { controller->GetSlots(); });
    }
    variable.SetValue(controller);
}

void AssignSlotControllersBehaviour::Wake() { Assign(*_saveSlotController); }

void AssignSlotControllersBehaviour::Describe(TypeBuilder<AssignSlotControllersBehaviour>& type) {
    type.Name("Game", "SaveSystem.Client.AssignSlotControllersBehaviour");
    type.Base<Component>();
    type.Field("_saveSlotController", &AssignSlotControllersBehaviour::_saveSlotController);
}
template struct Registered<AssignSlotControllersBehaviour>;
