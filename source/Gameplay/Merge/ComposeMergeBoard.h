#pragma once
class MergeGridView;
class SceneObject;
class Scope;

// Fills the scope of one episode's board: model, animations, view, magnet, lessons and input. The scope must offer the
// episode's Area and MergeGameplayData, the recipes, the MergeContext and the MergeCloud.
MergeGridView& ComposeMergeBoard(Scope& board, SceneObject& place, SceneObject* trailStart);
