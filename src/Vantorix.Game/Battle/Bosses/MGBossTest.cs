namespace Vantorix.Game;

/// <summary>
/// Tries any boss template in a field without a level: the scene BossTest begins with the first, N and P go on and back.
/// While it is there, battles load no level, and the ship cannot die.
/// </summary>
public partial class MGBossTest : Component
{
    public static MGBossTest? instance;

    /// <summary>Otherwise the boss can be watched in peace.</summary>
    public bool playerCanShoot = true;

    string[] all = [];
    int shown;
    GameObject? boss;

    public static void Register() => Scenes.Register("BossTest", static () => new GameObject(nameof(MGBossTest)).Add<MGBossTest>());

    protected override void Wake()
    {
        instance = this;
        GameObject.Persist();
        // What lies deeper are parts.
        all = [.. Assets.List("Bosses", ".xml").Where(static path => path.Count(static letter => letter == '/') == 1)];
    }

    protected override void Start()
    {
        (GameManager.levelScene, GameManager.difficultLevelBoss) = (BossRecord.LevelsEach, 1);
        Scenes.Load("BossCampaign");
    }

    protected override void Update()
    {
        if (!GameManager.isPlaying || !Player.instanceExists)
            return;
        Player.Instance.canDie = false;
        PlayerController.Instance.shootBanned = !playerCanShoot;
        if (!boss.IsAlive())
            Show(shown);
        else if (Input.KeyDown(Key.N))
            Show(shown + 1);
        else if (Input.KeyDown(Key.P))
            Show(shown - 1);
    }

    public void Show(int number)
    {
        boss?.Destroy();
        shown = (number + all.Length) % all.Length;
        boss = new GameObject(all[shown], active: false);
        boss.Add<MGBossVariant>().template = all[shown];
        boss.SetActive(true);
        GameManager.Instance.hud?.ShowDialog(all[shown]);
    }
}
