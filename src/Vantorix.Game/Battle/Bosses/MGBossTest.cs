namespace Vantorix.Game;

/// <summary>While it is there, battles load no level.</summary>
[Unbuilt("the boss test tool")]
public partial class MGBossTest : Component
{
    public static MGBossTest? instance;
}
