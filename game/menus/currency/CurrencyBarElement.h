#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The parts of one currency's entry in a bar, for whoever fills the bar.
class CurrencyBarElement : public Component {
public:
    Ref<Label> textField;
    Ref<Picture> icon;

private:
    static void Describe(TypeBuilder<CurrencyBarElement>& type);
    friend TypeAccess;
};
