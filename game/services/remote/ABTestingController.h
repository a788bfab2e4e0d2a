#pragma once
#include <string>
#include <vector>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class AnalyticEventPipe;

/// Says in which of two groups the player is for a feature, and reports the player's own group once. The server can
/// force a group; a feature that it does not list is left to chance. It outlives scenes, and only the first stays.
class ABTestingController : public Component {
public:
    enum class ABFeatureState : int32_t { GroupA, GroupB, DefaultState };

    struct ABFeature {
        std::string featureName;
        ABFeatureState abFeatureState = ABFeatureState::GroupA;

        static void Describe(TypeBuilder<ABFeature>& type);
    };
    struct ABFeatureData {
        std::vector<ABFeature> abFeatures;

        static void Describe(TypeBuilder<ABFeatureData>& type);
    };

    static inline Ref<ABTestingController> instance;

    ABFeatureData abFeatureManager;
    std::string projectName, featureName;  // of the server's file
    Ref<AnalyticEventPipe> eventPipe;
    std::string eventName, parameterKey;

    std::string GetABGroup(const std::string& feature, float offset) const;  // "a" or "b"
    ABFeatureState RetriveABFeatureState(const std::string& feature) const;
    static std::string ReturnABGroup(ABFeatureState state) { return state == ABFeatureState::GroupB ? "b" : "a"; }
    void AssignValueToUser();
    Task<> GETABTestingFeatures();

protected:
    void Wake() override;
    void OnDestroyed() override { getDataTokenSource.Cancel(); }

private:
    CancelSource getDataTokenSource;

    static void Describe(TypeBuilder<ABTestingController>& type);
    friend TypeAccess;
};
