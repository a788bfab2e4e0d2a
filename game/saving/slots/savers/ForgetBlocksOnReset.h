#pragma once
#include <string>
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class SaveSlotVar;

/// Deletes blocks of the current slot when the player resets the game. Without that, the fresh rooms would get the
/// old places and the old last room back.
class ForgetBlocksOnReset : public Component {
protected:
    void Start() override;

private:
    Ref<SaveSlotVar> _saveSlotVar;
    std::vector<std::string> _keys;

    void Forget(Object* sender);

    static void Describe(TypeBuilder<ForgetBlocksOnReset>& type);
    friend TypeAccess;
};
