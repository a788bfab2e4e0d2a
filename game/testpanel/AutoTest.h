#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The root of the testers' panel: one for the whole run. Release builds have neither this folder nor its content.
class AutoTest : public Component {
public:
    static inline Ref<AutoTest> instance;

protected:
    void Wake() override;

private:
    static void Describe(TypeBuilder<AutoTest>& type);
    friend TypeAccess;
};
