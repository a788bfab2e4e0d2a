#pragma once
#include <string>
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

/// One setting that the remote configuration can change. What the text under its key means is up to the subclass.
class CustomRemoteConfig : public Asset {
public:
    std::string JsonKey;

    virtual void FromJson(const std::string& value) = 0;  // empty when the service has no such key

private:
    static void Describe(TypeBuilder<CustomRemoteConfig>& type);
    friend TypeAccess;
};
