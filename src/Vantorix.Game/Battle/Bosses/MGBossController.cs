namespace Vantorix.Game;

/// <summary>The head of a boss: its phases, and all its parts.</summary>
[Unbuilt("bosses")]
public partial class MGBossController : MGBaseModule
{
    /// <summary>All live bosses.</summary>
    public static readonly List<MGBossController> instances = [];

    public bool isJumping;
    public bool actionsEnabled = true;

    /// <summary>Empty for ordinary bosses.</summary>
    public object[] pvpSkills = [];
    public Animator? anim;
    public AudioSource? asPlayerDieLaugh;

    public void PlayShotOutAnim() { }
    public void StopAllShotCtrls() { }

    /// <summary>Shares its health out to its parts.</summary>
    public void DistributeHealth(bool isFull) { }

    public void SetHP_BossWorld(float current, float start) => (hp, maxHp) = (current, start);

    public void SetLarva() { }

    public static void OnPlayerChangeShip() { }

    /// <summary>Every living part loses that share of its health, in a hundred.</summary>
    public void TakeDamageByBomb(float hpPercent) { }

    /// <summary>The stored record against that boss.</summary>
    public static void AddBossWins(string bossId, int amount) { }
    public static void AddBossLosses(string bossId, int amount) { }
}
