#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// A page of the panel that checks at the start whether it belongs in this app.
class AutoTestBase : public Component {
public:
    static constexpr const char* HomeID = "tovrin.home";
    static constexpr const char* ArcadeID = "arcade";

    virtual void Verification() = 0;

protected:
    enum class Edition { Home, Arcade, Other };
    static Edition EditionOfApp();  // by its package identifier

private:
    static void Describe(TypeBuilder<AutoTestBase>& type);
    friend TypeAccess;
};

/// Has the listed pages check themselves, whether they are open or not.
class AutoTestButtonVerification : public Component {
protected:
    void Start() override;

private:
    std::vector<Ref<AutoTestBase>> _autoTestVerifications;

    static void Describe(TypeBuilder<AutoTestButtonVerification>& type);
    friend TypeAccess;
};
