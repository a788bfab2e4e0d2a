#include "game/saving/statics/ZDComponentSaver.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/serialization/field/ClassDataSerializer.h"
#include "game/serialization/field/Providers.h"

USerializer& ZDComponentSaver::CustomSerializer() {
    static USerializer serializer(ProvidersUtils::GetDefaultProviders(), DataTypesDatabase::ForSharing());
    return serializer;
}

const DataSerializer* ZDComponentSaver::GetSerializationMethods(const Type& type) {
    static std::map<const Type*, std::unique_ptr<ClassDataSerializer>> known;
    auto* objects = CustomSerializer().dataTypes.TryGet<ObjectDataTypeLogic>();
    if (!type.Is(TypeOf<Component>()) || !type.create || !objects) return nullptr;
    std::unique_ptr<ClassDataSerializer>& methods = known[&type];
    if (!methods) methods = std::make_unique<ClassDataSerializer>(type, objects->Value);
    methods->RootInitialize(CustomSerializer());
    return methods.get();
}

void ZDComponentSaver::Save(USerializer&, SerializerOutput& output) {
    if (!component) return;
    const DataSerializer* methods = GetSerializationMethods(TypeOf(*component));
    if (methods) methods->Write(component.Get(), output, nullptr);
    else Log::Error("Failed to serialize " + component->Text(), this);
}

void ZDComponentSaver::Load(USerializer&, SerializerInput& input) {
    if (!component || input.Left() == 0) return;  // it had none when it was saved
    const DataSerializer* methods = GetSerializationMethods(TypeOf(*component));
    if (methods) methods->Read(component.Get(), input, nullptr);
    else Log::Error("Failed to deserialize " + component->Text(), this);
}

void ZDComponentSaver::Describe(TypeBuilder<ZDComponentSaver>& type) {
    type.Name("Game", "Zandrel.Custom.ZDComponentSaver");
    type.Base<StaticSaverBase>();
    type.Field("component", &ZDComponentSaver::component);
}
template struct Registered<ZDComponentSaver>;
