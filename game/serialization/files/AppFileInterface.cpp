#include "game/serialization/files/AppFileInterface.h"
#include <cctype>
#include <typeinfo>
#include "engine/core/Log.h"
#include "engine/scene/tasks/MainThread.h"
#include "game/serialization/files/IFileInterface.h"

Event<IFileInterface*> AppFileInterface::FileInterfaceChanged;

static std::shared_ptr<IFileInterface>& CurrentFileInterface() {
    static std::shared_ptr<IFileInterface> current;
    return current;
}

const std::shared_ptr<IFileInterface>& AppFileInterface::FileInterface() { return CurrentFileInterface(); }

void AppFileInterface::SetFileInterface(std::shared_ptr<IFileInterface> value) {
    if (value == CurrentFileInterface()) return;
    std::string name = "null";
    if (IFileInterface* now = value.get()) {
        name = typeid(*now).name();  // "19SimpleFileInterface"
        name.replace(0, name.find_first_not_of("0123456789"), "FileInterface.");
        name += " " + name;  // its text, which is its type's name, and that name
    }
    CurrentFileInterface() = std::move(value);
    Log::Info("Someone set the interface to: " + name);
    MainThread::Post([] { FileInterfaceChanged.Raise(CurrentFileInterface().get()); });
}
