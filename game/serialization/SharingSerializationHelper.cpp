#include "game/serialization/SharingSerializationHelper.h"
#include <stdexcept>
#include "engine/animation/StateVariables.h"
#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"
#include "engine/core/Type.h"
#include "engine/scene/tasks/OnWorker.h"
#include "game/serialization/field/Providers.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/ObjectRefProvider.h"
#include "game/serialization/graph/SerializationDatas.h"
#include "game/serialization/graph/SerializationTree.h"
#include "game/serialization/graph/StateVariableSerializers.h"

struct SharingSerializationHelper::Tools {
    USerializer uSerializer{Providers(), DataTypesDatabase::ForSharing()};
    SerializationDatas serializationDatas{uSerializer};
    ::SerializationTree serializationTree{serializationDatas};
    ::DeserializationTree deserializationTree{serializationDatas};

    Tools() {
        for (const Type* type : Type::DerivedFrom(TypeOf<Object>()))
            if (type->create) serializationDatas.GetSerializer(*type);
    }

    static USerializer::Providers Providers() {
        auto providers = ProvidersUtils::GetDefaultProviders();
        auto& custom = static_cast<CustomSerializerProvider&>(*providers.front());
        custom.Add<engine::ObjectVariable>(&FsmObjectSerialization::Make);
        custom.Add<engine::StateVariable<Ref<SceneObject>>>(&FsmSceneObjectSerialization::Make);
        providers.insert(providers.begin(), std::make_unique<ObjectRefProvider>());
        return providers;
    }
};

SharingSerializationHelper::SharingSerializationHelper() = default;
SharingSerializationHelper::~SharingSerializationHelper() = default;

void SharingSerializationHelper::InitializeSerializer() {
    if (preparing) return;
    auto prepare = [] {
        Stopwatch watch;
        auto tools = std::make_shared<Tools>();
        Log::Info("Initialized object serialization helper in " + std::to_string(watch.Milliseconds()));
        return tools;
    };
    preparing = OnWorker(prepare);
}

SharingSerializationHelper::Tools& SharingSerializationHelper::CheckInitialized() {
    if (!preparing) throw std::logic_error("You should call InitializeSerializer");
    preparing->Wait();
    return *preparing->Result();
}

USerializer& SharingSerializationHelper::Serializer() { return CheckInitialized().uSerializer; }
SerializationDatas& SharingSerializationHelper::Datas() { return CheckInitialized().serializationDatas; }
SerializationTree& SharingSerializationHelper::SerializationTree() { return CheckInitialized().serializationTree; }
DeserializationTree& SharingSerializationHelper::DeserializationTree() {
    return CheckInitialized().deserializationTree;
}
