namespace Vantorix.Game;

/// <summary>
/// Shows any boss template without a level, for testing. The scene BossTest starts with the first; N and P switch to
/// the next and the previous one. While it exists, battles load no level and the ship cannot die.
/// </summary>
public partial class MGBossTest : Component
{
    public static MGBossTest? instance;

    /// <summary>Whether the ship can shoot. Off to watch the boss undisturbed.</summary>
    public bool playerCanShoot = true;

    string[] all = [];
    int shown;
    GameObject? boss;

    public static void Register() =>
        Scenes.Register("BossTest", static () => new GameObject(nameof(MGBossTest)).Add<MGBossTest>());

    protected override void Wake()
    {
        instance = this;
        GameObject.Persist();
        // Templates in subfolders are parts of bosses.
        all =
        [
            .. Assets
                .List("Bosses", ".xml")
                .Where(static path => path.Count(static character => character == '/') == 1),
        ];
    }

    protected override void Start()
    {
        GameManager.levelScene = BossRecord.LevelsPerBoss;
        GameManager.difficultLevelBoss = 1;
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
