namespace Vantorix.Game;

/// <summary>The head of a boss: its phases, and all its parts.</summary>
[Unbuilt("bosses")]
public partial class MGBossController : MGBaseModule
{
    /// <summary>All live bosses.</summary>
    public static readonly List<MGBossController> instances = [];

    public bool isJumping;

    /// <summary>Empty for ordinary bosses.</summary>
    public object[] pvpSkills = [];
    public Animator? anim;
    public AudioSource? asPlayerDieLaugh;

    public void PlayShotOutAnim() { }
    public void StopAllShotCtrls() { }

    public static void OnPlayerChangeShip() { }
}
