#pragma once
#include "game/core/values/ValueBinder.h"

class SetTextBehaviour : public ValueBinder<ScriptableStringValue, std::string, Label> {
    void Show(const std::string& text) override;
    static void Describe(TypeBuilder<SetTextBehaviour>& type);
    friend TypeAccess;
};
