/*
 * Puts the board engine of one level together by handing its parts references to one another.
 * Construction follows the order of the members in the class, and the Init calls then close the
 * circles that constructors alone cannot.
 */
#include "Board/Level/LevelModel.h"

namespace Core
{
LevelModel::LevelModel(const LevelData& level, const Catalogues& catalogues, int seed,
    Topic<OnRandomSeedUpdated>& seeded, InstanceNumbers& numbers, IProgressionData& progression,
    const MakeRules& makeRules)
    : Random(seed, seeded), InputLocks(level), LogicLocks(level), Goals(level),
      Grid(catalogues.Pieces, catalogues.Shown, catalogues.Items, Random, level, InputLocks, LogicLocks, Goals, seeded,
          catalogues.Priorities, numbers),
      Shapes(catalogues.Items), Analyzer(Shapes, catalogues.Items, LogicLocks),
      Propellers(Grid, Goals, level, Random, LogicLocks, catalogues.Pieces, Destroyer),
      Launcher(Random, Destroyer, Grid, Goals, LogicLocks, InputLocks, Propellers),
      Movement(Analyzer, Destroyer, Random, Launcher, Grid, LogicLocks, InputLocks, Shapes),
      Rules(makeRules ? makeRules(*this)
                      : std::make_unique<MatchThreeLogic>(
                            Destroyer, Launcher, Grid, catalogues.Items, InputLocks, LogicLocks, Analyzer)),
      Controller(level, Random, Goals, Launcher, Destroyer, Analyzer, Movement, *Rules, Grid, progression, InputLocks,
          LogicLocks)
{
    // Grid is built before Destroyer, and the analyzer before the rules that are made from it, so
    // these links have to wait until all exist. A makeRules function runs before them and before
    // Controller is built, and must not use either.
    Destroyer.Init(Grid, Goals, LogicLocks);
    Grid.Init(Destroyer);
    Analyzer.Init(*Rules);
}
}  // namespace Core
