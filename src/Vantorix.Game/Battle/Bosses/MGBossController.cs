namespace Vantorix.Game;

/// <summary>A boss of the battle, assembled from modules.</summary>
[Unbuilt("bosses")]
public partial class MGBossController : Component
{
    /// <summary>The live bosses.</summary>
    public static readonly List<MGBossController> instances = [];

    /// <summary>Empty for ordinary bosses.</summary>
    public object[] pvpSkills = [];
    public Animator? anim;
    public AudioSource? asPlayerDieLaugh;

    public void PlayShotOutAnim() { }
    public void StopAllShotCtrls() { }

    public static void OnPlayerChangeShip() { }
}
