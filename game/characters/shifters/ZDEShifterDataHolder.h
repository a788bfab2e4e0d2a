#pragma once
#include <map>
#include <string>
#include <vector>
#include "engine/core/math/Vec2.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/core/world/ManagerSingleton.h"

class ZDDraggableObject;
class ZDEDraggableShifter;
class ZDSocket;

/// The layouts ("shifters") by which several things share one socket, each on a node of its own, and the registry of
/// who occupies which node. The registry is never saved: after a load every thing claims its node again.
class ZDEShifterDataHolder : public ManagerSingleton<ZDEShifterDataHolder> {
public:
    struct Shifter;

    struct ShifterSocketData {  // only stored
        SensitiveType tag;
        bool discard = false;
        static void Describe(TypeBuilder<ShifterSocketData>& type);
    };

    /// One node, and how a thing lies on it.
    struct ShifterModule {
        Vec2 position{};  // from an anchored socket, along the world's axes; else from the thing's parent
        float rotation = 0;
        float scale = 1;
        FlipDirection flip = FlipDirection::None;
        std::vector<ShifterSocketData> disableSockets;  // only stored

        void Apply(ZDEDraggableShifter& item, const Shifter& shifter, ZDSocket* socket) const;
        void Update(ZDEDraggableShifter& item, ZDSocket* socket) const;  // only the pose
        static void Describe(TypeBuilder<ShifterModule>& type);
    };

    struct Shifter {
        enum class OrderingStyle : int32_t { Nearest, Sequential, Random };

        int uniqueID = 0;
        std::string name;
        OrderingStyle orderingStyle = OrderingStyle::Nearest;
        bool keepInSocket = true;  // else things lie beside the socket, whose capacity then does not limit them
        SensitiveType socketTag;
        std::vector<ShifterModule> modules;
        static void Describe(TypeBuilder<Shifter>& type);
    };

    /// An occupied node.
    struct ShifterReference {
        int shifter, module;
        Ref<ZDEDraggableShifter> draggableShifter;
    };

    bool inited = false;  // the registry was rebuilt since the last save
    int maxID = 0;        // only stored
    std::vector<Shifter> shifters;
    std::map<int32_t, std::map<int, std::vector<ShifterReference>>> list;  // by the socket's Id() and shifter index

    int Order() const override { return 200; }
    void HandleAwake() override;
    void HandleDisable() override;
    void OnBeforeSave();
    void OnAfterLoad();

    // Shifters and nodes go by their index; -1 is none.
    int GetIndexByID(int id) const;
    const Shifter* GetShifterByName(const std::string& name) const;
    bool IsValidShifter(int index) const;
    bool GetIfValidShifterAndNode(int shifter, int module) const;
    bool IsShifterFull(const ZDSocket* socket, int shifter) const;
    bool IsEmptyNode(const ZDSocket* socket, int shifter, int module) const;
    bool Holds(const ZDEDraggableShifter& item) const;  // on the node that it names
    int GetNearestEmptyNode(const ZDSocket* socket, int shifter, const ZDDraggableObject* draggable) const;
    int GetSequentialEmptyNode(const ZDSocket* socket, int shifter);
    int GetRandomEmptyNode(const ZDSocket* socket, int shifter) const;

    // Puts the thing on a free node, and answers which.
    int AddDraggableShifterToList(ZDEDraggableShifter* item, ZDSocket* socket, int shifter);
    // Puts it on exactly that node. False when there is no such node, or another thing has it.
    bool AddDraggableShifterToListAfterLoad(ZDEDraggableShifter* item, ZDSocket* socket, int shifter, int module);
    void RemoveDraggableShifterFromEntireList(ZDEDraggableShifter* item);
    // Lays it beside its socket, which would else receive it anew after a load and give it another node.
    void RemoveDraggableShifterBeforeSave(ZDEDraggableShifter* item);
    void SequentialReorder(const ZDSocket* socket, int shifter);  // closes the gaps
    void UpdateDraggableShifter(ZDEDraggableShifter* item) const;

private:
    std::vector<ShifterReference>& SecureDictionary(const ZDSocket& socket, int shifter);
    const std::vector<ShifterReference>* Occupied(const ZDSocket* socket, int shifter) const;  // null: no entry
    std::vector<int> EmptyNodes(const ZDSocket* socket, int shifter) const;
    void Apply(ZDEDraggableShifter& item, ZDSocket* socket, int shifter, int module) const;

    static void Describe(TypeBuilder<ZDEShifterDataHolder>& type);
    friend TypeAccess;
};
