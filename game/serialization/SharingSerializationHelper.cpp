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
    USerializer serializer{Providers(), DataTypesDatabase::ForSharing()};
    SerializationDatas datas{serializer};
    ::SerializationTree writer{datas};
    ::DeserializationTree reader{datas};

    Tools() {
        for (const Type* type : Type::DerivedFrom(TypeOf<Object>()))
            if (type->create) datas.GetSerializer(*type);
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

SharingSerializationHelper::Tools& SharingSerializationHelper::Ready() {
    if (!preparing) throw std::logic_error("You should call InitializeSerializer");
    preparing->Wait();
    return *preparing->Result();
}

USerializer& SharingSerializationHelper::Serializer() { return Ready().serializer; }
SerializationDatas& SharingSerializationHelper::Datas() { return Ready().datas; }
SerializationTree& SharingSerializationHelper::SerializationTree() { return Ready().writer; }
DeserializationTree& SharingSerializationHelper::DeserializationTree() { return Ready().reader; }
