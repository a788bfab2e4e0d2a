#pragma once
#include <memory>
#include "engine/scene/Component.h"
#include "game/promotion/client/FileClientWrapper.h"

class ScriptableFileClient;

/// Hands the promotion of a scene its content client: the one for this kind of build, seen from the promotion's folder.
class FileClientCore : public Component {
public:
    Ref<ScriptableFileClient> _releaseFileClient, _developmentClient;
    Ref<ScriptableFileClient> _localClient;  // a spare for designers to swap in; nothing reads it
    std::string _localPathInProvider = "CrossPromo/";

    Ref<IFileClient> FileClient();  // lives as long as this component

private:
    std::unique_ptr<FileClientWrapper> _fileClient;

    void CreateFileClient();

    static void Describe(TypeBuilder<FileClientCore>& type);
    friend TypeAccess;
};
