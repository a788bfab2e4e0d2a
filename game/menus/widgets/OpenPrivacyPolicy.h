#pragma once
#include <string>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class ParentalViewLoader;

/// A button that opens the privacy policy in the browser, behind the parental gate.
class OpenPrivacyPolicy : public Component {
public:
    std::string url;  // a web page, or one that comes with the game

    Task<> OpenPrivacyPolicyTerms();

protected:
    void Start() override;

private:
    Ref<ParentalViewLoader> _parentalViewLoader;

    void Clicked() { OpenPrivacyPolicyTerms(); }

    static void Describe(TypeBuilder<OpenPrivacyPolicy>& type);
    friend TypeAccess;
};
