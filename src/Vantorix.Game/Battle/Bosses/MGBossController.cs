namespace Vantorix.Game;

/// <summary>The head of a boss: its phases, and all its parts.</summary>
[Unbuilt("bosses")]
public partial class MGBossController : MGBaseModule
{
    /// <summary>All live bosses.</summary>
    public static readonly List<MGBossController> instances = [];

    public bool isJumping;
}
