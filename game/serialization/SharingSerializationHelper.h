#pragma once
#include <memory>
#include <optional>
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class DeserializationTree;
class SerializationDatas;
class SerializationTree;
class USerializer;

/// Everything that writes and reads saves, set up once. It knows several hundred classes, so a worker
/// prepares it while the game starts; whoever needs it earlier waits.
class SharingSerializationHelper {
public:
    SharingSerializationHelper();
    ~SharingSerializationHelper();

    void InitializeSerializer();  // first

    USerializer& Serializer();
    SerializationDatas& Datas();
    ::SerializationTree& SerializationTree();
    ::DeserializationTree& DeserializationTree();

private:
    struct Tools;
    std::optional<Task<std::shared_ptr<Tools>>> preparing;

    Tools& CheckInitialized();
};
