#pragma once
#include <memory>
#include "engine/core/Event.h"
#include "game/core/Engine.h"

struct IFileInterface;

/// The file interface in use; null until the boot or the hub app has set one.
class AppFileInterface {
public:
    static const std::shared_ptr<IFileInterface>& FileInterface();
    static void SetFileInterface(std::shared_ptr<IFileInterface> value);

    static Event<IFileInterface*> FileInterfaceChanged;  // a frame later, with the one then in use
};
