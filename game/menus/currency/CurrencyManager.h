#pragma once
#include <memory>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class CurrencyType;
struct IFileInterface;

/// Keeps every currency in step with its file, which holds the amount as decimal text. A shared currency has a
/// second file in the shared folder, and that one counts first.
class CurrencyManager : public Component {
public:
    static constexpr const char* dirName = "Currencies";

    static void AutoInitialize();
    static bool TryToRead(IFileInterface* fileInterface, CurrencyType& currency);
    static void SaveCurrency(IFileInterface* fileInterface, const CurrencyType& currency);
    void LoadObject(CurrencyType& currency);

protected:
    void Wake() override;

private:
    static inline Ref<CurrencyManager> _instance;
    std::shared_ptr<IFileInterface> _localFileInterface;

    void CheckLoadedObjects();
    void Database_ObjectAdded(CurrencyType* currency);
    void Database_ObjectRemoved(CurrencyType* currency);
    void AppFileInterface_FileInterfaceChanged(IFileInterface* newInterface);
    void CurrencyChanged(CurrencyType* currency, int amount);

    static void Describe(TypeBuilder<CurrencyManager>& type);
    friend TypeAccess;
};
