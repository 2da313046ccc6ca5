/*
 * Adds a static instance and a nullable SurvivalManager to GameManager.
 */
namespace Vantorix.Game;

[Unbuilt("online survival")]
public partial class SurvivalGameManager : GameManager
{
    public static SurvivalGameManager? survivalInstance;

    public SurvivalManager? SurvivalManager_;
}
