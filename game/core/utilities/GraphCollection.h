#pragma once
#include <algorithm>
#include <limits>
#include <vector>
#include "engine/core/Log.h"
#include "game/core/Engine.h"
#include "game/core/utilities/PriorityQueue.h"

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

/// The nearer node comes first.
template <class T> struct CompareNeighbour {
    bool operator()(const GraphNode<T>* x, const GraphNode<T>* y) const {
        return x->TentativeDistance < y->TentativeDistance;
    }
};

/// Finds the shortest way between two nodes of a small net. The net must hold every node that can be reached.
template <class T> class Dijkstra {
public:
    using Node = GraphNode<T>;

    explicit Dijkstra(std::vector<Node*> graph) : _graph(std::move(graph)) {}

    /// From start to finish, both included; empty when there is no way.
    std::vector<Node*> FindShortestPathBetween(Node& start, Node& finish) {
        PrepareGraphForDijkstra();
        start.TentativeDistance = 0;
        for (Node* current = &start; current && current->TentativeDistance != Node::Unreached;
             current = _unvistedNodes.Pop()) {
            current->Visited = true;
            for (auto& [distance, node] : current->Neighbours)
                node->TentativeDistance = std::min(node->TentativeDistance, current->TentativeDistance + distance);
        }
        if (finish.TentativeDistance != Node::Unreached) return DeterminePathFromWeightedGraph(start, finish);
        engine::Log::Info("no path");
        return {};
    }

    void PrepareGraphForDijkstra() {
        _unvistedNodes = Queue();
        for (Node* node : _graph) {
            node->Visited = false;
            node->TentativeDistance = Node::Unreached;
            _unvistedNodes.Push(node);
        }
    }

    /// Walks back along the distances that a search has left in the nodes; empty when they do not lead to `start`.
    static std::vector<Node*> DeterminePathFromWeightedGraph(Node& start, Node& finish) {
        std::vector<Node*> path{&finish};
        while (path.back() != &start) {
            const Node& node = *path.back();
            auto before = std::ranges::find_if(node.Neighbours, [&](const typename Node::Neighbour& each) {
                return each.GraphNode->Visited &&
                       each.GraphNode->TentativeDistance == node.TentativeDistance - each.Distance;
            });
            if (before == node.Neighbours.end()) return {};
            path.push_back(before->GraphNode);
        }
        std::reverse(path.begin(), path.end());
        return path;
    }

private:
    using Queue = PriorityQueue<Node*, CompareNeighbour<T>>;

    std::vector<Node*> _graph;
    Queue _unvistedNodes;
};
