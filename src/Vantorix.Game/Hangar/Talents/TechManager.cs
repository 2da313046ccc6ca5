namespace Vantorix.Game;

[Unbuilt("the tech tree")]
public partial class TechManager : Component
{
    /// <summary>0 when it was never set.</summary>
    public static float GetTechStat(TechID id) => 0;
}
