namespace Vantorix.Game;

/// <summary>
/// Shows any boss template without a level, for testing. The scene BossTest starts with the first; N and P switch to
/// the next and the previous one. While it exists, battles load no level and the ship cannot die.
/// </summary>
public partial class BossTest : Component
{
    public static BossTest? Instance;

    /// <summary>Whether the ship can shoot. Off to watch the boss undisturbed.</summary>
    public bool CanShipShoot = true;

    string[] bossTemplates = [];
    int shownIndex;
    GameObject? boss;

    public static void Register() =>
        Scenes.Register("BossTest", static () => new GameObject(nameof(BossTest)).Add<BossTest>());

    protected override void Wake()
    {
        Instance = this;
        GameObject.KeepAcrossScenes();
        // Templates in subfolders are parts of bosses.
        bossTemplates =
        [
            .. Assets
                .ListFiles("Bosses", ".xml")
                .Where(static path => path.Count(static character => character == '/') == 1),
        ];
    }

    protected override void Start()
    {
        BattleManager.PlayedLevel = BossRecord.LevelsPerBoss;
        BattleManager.BossDifficulty = 1;
        Scenes.Load("BossCampaign");
    }

    protected override void Update()
    {
        if (!BattleManager.IsPlaying || !PlayerShip.HasInstance)
            return;
        PlayerShip.Instance.CanDie = false;
        PlayerController.Instance.IsWeaponDisabledByBoss = !CanShipShoot;
        if (!boss.IsAlive())
            Show(shownIndex);
        else if (Input.KeyDown(Key.N))
            Show(shownIndex + 1);
        else if (Input.KeyDown(Key.P))
            Show(shownIndex - 1);
    }

    public void Show(int number)
    {
        boss?.Destroy();
        shownIndex = (number + bossTemplates.Length) % bossTemplates.Length;
        boss = new GameObject(bossTemplates[shownIndex], active: false);
        boss.Add<BossVariant>().Template = bossTemplates[shownIndex];
        boss.SetActive(true);
        BattleManager.Instance.Hud?.ShowMessage(bossTemplates[shownIndex]);
    }
}
