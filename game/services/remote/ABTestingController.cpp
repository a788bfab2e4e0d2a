#include "game/services/remote/ABTestingController.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Settings.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/scene/tasks/CancelToken.h"
#include "game/services/analytics/AnalyticEventPipe.h"
#include "game/services/remote/ABTestingHelper.h"
#include "game/services/remote/FeatureDataProvider.h"

static std::string NameOfFeatureState(ABTestingController::ABFeatureState state) {
    using enum ABTestingController::ABFeatureState;
    if (state == DefaultState) return "DefaultState";
    return state == GroupA ? "GroupA" : state == GroupB ? "GroupB" : std::to_string(int(state));
}

void ABTestingController::Wake() {
    if (instance) return Destroy(this);
    Place().SetParent(nullptr);
    Scenes::Preserve(Owner());
    instance = this;
    GETABTestingFeatures();
}

Task<> ABTestingController::GETABTestingFeatures() {
    getDataTokenSource.Cancel();
    getDataTokenSource = CancelSource();
    const CancelToken token = getDataTokenSource.Token();
    const auto download = FeatureDataProvider::Instance()->GetFeatureDataIndividual<ABFeatureData>(
        "FeatureManager", projectName, featureName, token);
    const std::optional<ABFeatureData> data = co_await download;
    if (token.IsCancelled()) co_return;

    abFeatureManager = data.value_or(ABFeatureData());
    if (!data)
        Log::Info("The server does not contain any information about the feature into this game! "
                  "Everything will be set by its default state");
    for (const ABFeature& feature : abFeatureManager.abFeatures)
        Log::Info("Feature available " + feature.featureName + " with state " +
                  NameOfFeatureState(feature.abFeatureState));
    AssignValueToUser();
}

std::string ABTestingController::GetABGroup(const std::string& feature, float offset) const {
    const auto pick = ABTestingHelper::GetGroup<std::string>(offset + 0.5f, {{1, "a"}, {1, "b"}});
    const ABFeatureState state = RetriveABFeatureState(feature);
    if (state == ABFeatureState::DefaultState) {
        Log::Info(feature + " feature is on default state group " + pick);
        return pick;
    }
    Log::Info(feature + " feature modified to group " + ReturnABGroup(state));
    return ReturnABGroup(state);
}

ABTestingController::ABFeatureState ABTestingController::RetriveABFeatureState(const std::string& feature) const {
    auto found = std::ranges::find(abFeatureManager.abFeatures, feature, &ABFeature::featureName);
    if (found == abFeatureManager.abFeatures.end()) {
        Log::Info("Feature " + feature + " does not exist -> returning DefaultState");
        return ABFeatureState::DefaultState;
    }
    Log::Info("Feature " + feature + " found with Feature State " + NameOfFeatureState(found->abFeatureState));
    return found->abFeatureState;
}

void ABTestingController::AssignValueToUser() {
    constexpr const char* SentKey = "UserCategorySent";
    const std::string group = GetABGroup("User AB Group", 0);
    Log::Info("User is in category: " + group);
    const bool wasSent = Settings::Has(SentKey);
    Log::Info(std::string("UserCategory event status: ") + (wasSent ? "True" : "False"));
    if (wasSent) return;
    eventPipe->InvokeCustomEvent(eventName, {{parameterKey, group}});
    Settings::Set(SentKey, 1);
}

static void Describe(TypeBuilder<ABTestingController::ABFeatureState>& type) {
    using enum ABTestingController::ABFeatureState;
    type.Name("Game", "ABTesting.ABTestingController+ABFeatureState");
    for (auto state : {GroupA, GroupB, DefaultState}) type.Choice(NameOfFeatureState(state), state);
}
template struct Registered<ABTestingController::ABFeatureState>;

void ABTestingController::ABFeature::Describe(TypeBuilder<ABFeature>& type) {
    type.Name("Game", "ABTesting.ABTestingController+ABFeature");
    type.Field("featureName", &ABFeature::featureName);
    type.Field("abFeatureState", &ABFeature::abFeatureState);
}
template struct Registered<ABTestingController::ABFeature>;

void ABTestingController::ABFeatureData::Describe(TypeBuilder<ABFeatureData>& type) {
    type.Name("Game", "ABTesting.ABTestingController+ABFeatureData");
    type.Field("abFeatures", &ABFeatureData::abFeatures);
}
template struct Registered<ABTestingController::ABFeatureData>;

void ABTestingController::Describe(TypeBuilder<ABTestingController>& type) {
    type.Name("Game", "ABTesting.ABTestingController");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("abFeatureManager", &ABTestingController::abFeatureManager);
    type.Field("projectName", &ABTestingController::projectName);
    type.Field("featureName", &ABTestingController::featureName);
    type.Field("eventPipe", &ABTestingController::eventPipe);
    type.Field("eventName", &ABTestingController::eventName);
    type.Field("parameterKey", &ABTestingController::parameterKey);
    type.Method("GetABGroup", &ABTestingController::GetABGroup);
}
template struct Registered<ABTestingController>;
