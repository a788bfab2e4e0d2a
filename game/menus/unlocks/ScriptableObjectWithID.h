#pragma once
#include <string>
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

/// An asset with an identifier that is the same in all games on a device. It names the asset's files.
class ScriptableObjectWithID : public Asset {
public:
    std::string _GUID;

    const std::string& GUID() const { return _GUID; }
    bool ValidGuid() const { return _GUID.size() == 32; }

private:
    static void Describe(TypeBuilder<ScriptableObjectWithID>& type);
    friend TypeAccess;
};
