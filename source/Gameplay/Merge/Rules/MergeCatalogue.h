#pragma once
#include "Board/Level/LevelData.h"
#include "Board/Pieces/Catalogues.h"
#include "Engine/Base/Colour.h"
#include "Engine/Draw/Pictures/Picture.h"
#include "Framework/SDictionary.h"

class AreasCollection;
class MergePrizes;

// The board of one episode.
struct MergeGameplayData
{
    std::shared_ptr<const Core::LevelData> LevelData;
    float GridYOffset = 0;  // how far the board is lowered in its place, in cells
    PictureRef TileNormalBG;
    Colour Floor;  // between the tiles
    void Fields(FieldList& f);
};

// The boards of all episodes and what merges on them: the asset merge-board/boards.
struct MergeCatalogue
{
    static constexpr char Address[] = "merge-board/boards";

    std::shared_ptr<const Core::ItemsData> Recipes;
    SDictionary<std::string, MergeGameplayData> Episodes;

    // What would make a board unplayable, a line each, beginning with the file to mend.
    std::vector<std::string> FindFaults(const AreasCollection& areas, const MergePrizes& prizes) const;
    void Fields(FieldList& f);
};
