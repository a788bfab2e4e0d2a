#pragma once
#include <functional>
#include <string>
#include "game/core/Engine.h"

class ScriptableStringValue;

/// What stands between a child and the maker's other apps. `coreApp` names the hub, through which they share dolls.
namespace SiblingApps {

bool IsCoreAppOrCoreAppInstalled(const ScriptableStringValue& coreApp);
bool LacksHub(const std::string& identifier, const ScriptableStringValue& coreApp);  // to reach that app
void OfferHub();
/// Calls it once a grown-up has passed the gate. False without a network: a message says so instead.
bool LeadToStore(std::function<void()> openStoreLink);

}
