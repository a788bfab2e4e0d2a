#include "game/testpanel/AutoTestBase.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"

AutoTestBase::Edition AutoTestBase::EditionOfApp() {
    const std::string& app = Device::Current().app;
    if (app.find(ArcadeID) != app.npos) return Edition::Arcade;
    return app.find(HomeID) != app.npos ? Edition::Home : Edition::Other;
}

void AutoTestButtonVerification::Start() {
    for (const auto& page : _autoTestVerifications) page->Verification();
}

void AutoTestBase::Describe(TypeBuilder<AutoTestBase>& type) {
    type.Name("Game", "AutoTestBase");
    type.Base<Component>();
}
template struct Registered<AutoTestBase>;

void AutoTestButtonVerification::Describe(TypeBuilder<AutoTestButtonVerification>& type) {
    type.Name("Game", "AutoTestButtonVerification");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_autoTestVerifications", &AutoTestButtonVerification::_autoTestVerifications);
}
template struct Registered<AutoTestButtonVerification>;
