#pragma once
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Storage/SeagullGiftData.h"
#include "Framework/Storage/TutorialData.h"
#include "Framework/Storage/WinStreakData.h"
#include "Framework/Storage/ZestlePassData.h"

template <class... Documents> struct DocumentList
{
    static void ForEach(auto&& visit) { (visit.template operator()<Documents>(), ...); }
};

// The player's documents, in the order in which they are read at the start. This list is all that game and server know
// of them: a new one is added here, and nowhere else.
using SavedDocuments = DocumentList<MergeGridData, TutorialData, SeagullGiftData, WinStreakData, ZestlePassData>;
