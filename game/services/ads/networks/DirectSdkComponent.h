#pragma once
#include <string>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Starts the direct network's SDK when it wakes, so it has to be filled on an inactive object.
class DirectSdkComponent : public Component {
public:
    std::string publisherId, securityToken;  // not described: nothing shall copy or show them

protected:
    void Wake() override;

private:
    static void Describe(TypeBuilder<DirectSdkComponent>& type);
    friend TypeAccess;
};
