#pragma once
#include <algorithm>
#include <limits>
#include <vector>
#include "engine/core/Log.h"
#include "game/core/Engine.h"

/// A place in a net of ways. Every way leads in both directions and is longer than 0.
template <class T> class GraphNode {
public:
    struct Neighbour {
        int Distance;
        ::GraphNode<T>* GraphNode;
    };
    static constexpr int Unreached = std::numeric_limits<int>::max();

    std::vector<Neighbour> Neighbours;
    bool Visited = false;
    T Value;
    int TentativeDistance = Unreached;

    explicit GraphNode(T value) : Value(std::move(value)) {}
    void AddNeighbour(GraphNode& graphNode, int distance) {
        Neighbours.push_back({distance, &graphNode});
        graphNode.Neighbours.push_back({distance, this});
    }
};

/// Finds the shortest way between two nodes of a small net. The net must hold every node that can be reached.
template <class T> class Dijkstra {
public:
    explicit Dijkstra(std::vector<GraphNode<T>*> graph) : _graph(std::move(graph)) {}

    /// From start to finish, both included; empty when there is no way.
    std::vector<GraphNode<T>*> FindShortestPathBetween(GraphNode<T>& start, GraphNode<T>& finish) {
        for (GraphNode<T>* node : _graph) node->Visited = false, node->TentativeDistance = GraphNode<T>::Unreached;
        start.TentativeDistance = 0;
        while (GraphNode<T>* current = Nearest()) {
            current->Visited = true;
            for (auto& [distance, node] : current->Neighbours)
                node->TentativeDistance = std::min(node->TentativeDistance, current->TentativeDistance + distance);
        }
        std::vector<GraphNode<T>*> path;
        if (finish.TentativeDistance == GraphNode<T>::Unreached) {
            engine::Log::Info("no path");
            return path;
        }
        for (GraphNode<T>* node = &finish; node; node = Before(*node)) path.push_back(node);
        std::reverse(path.begin(), path.end());
        return path;
    }

private:
    std::vector<GraphNode<T>*> _graph;

    GraphNode<T>* Nearest() const {
        GraphNode<T>* nearest = nullptr;
        for (GraphNode<T>* node : _graph)
            if (!node->Visited && node->TentativeDistance != GraphNode<T>::Unreached &&
                (!nearest || node->TentativeDistance < nearest->TentativeDistance))
                nearest = node;
        return nearest;
    }
    static GraphNode<T>* Before(const GraphNode<T>& node) {  // null at the start
        for (auto& [distance, before] : node.Neighbours)
            if (before->TentativeDistance == node.TentativeDistance - distance) return before;
        return nullptr;
    }
};
