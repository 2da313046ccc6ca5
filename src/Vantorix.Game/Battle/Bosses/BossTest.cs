namespace Vantorix.Game;

/// <summary>
/// Shows any boss template without a level, for testing. The scene BossTest begins with the first one. The keys N and P
/// lead to the next and the previous one. While this object exists, battles load no level and the ship cannot die.
/// </summary>
public partial class BossTest : Component
{
    public static BossTest? Instance;

    /// <summary>Whether the ship can shoot. Switch it off to watch the boss undisturbed.</summary>
    public bool CanShipShoot = true;

    string[] templatePaths = [];
    int shownIndex;
    GameObject? shownBoss;

    public static void Register() =>
        Scenes.Register("BossTest", static () => new GameObject(nameof(BossTest)).Add<BossTest>());

    protected override void Wake()
    {
        Instance = this;
        GameObject.KeepAcrossScenes();
        templatePaths = [.. Assets.ListFiles("Bosses", ".xml").Where(static path => !IsInSubfolder(path))];
    }

    /// <summary>Templates in subfolders are parts of bosses.</summary>
    static bool IsInSubfolder(string path) => path.AsSpan().Count('/') > 1;

    protected override void Start()
    {
        CurrentBattle.Level = BossRecord.LevelsPerBoss;
        CurrentBattle.BossDifficulty = 1;
        Scenes.Load("BossCampaign");
    }

    protected override void Update()
    {
        if (!BattleManager.IsPlaying || !PlayerShip.HasInstance)
            return;
        PlayerShip.Instance.CanDie = false;
        PlayerController.Instance.FiringBan.IsDisabledByBoss = !CanShipShoot;
        if (!shownBoss.Exists())
            Show(shownIndex);
        else if (Input.WasKeyPressed(Key.N))
            Show(shownIndex + 1);
        else if (Input.WasKeyPressed(Key.P))
            Show(shownIndex - 1);
    }

    /// <summary>Shows the boss with this index. The first one follows the last.</summary>
    public void Show(int index)
    {
        shownBoss?.Destroy();
        shownIndex = (index + templatePaths.Length) % templatePaths.Length;
        string path = templatePaths[shownIndex];
        shownBoss = new GameObject(path, active: false);
        // Creates the boss from its template when the object becomes active.
        shownBoss.Add<BossVariant>().Template = path;
        shownBoss.SetActive(true);
        BattleManager.Instance.Hud?.ShowMessage(path);
    }
}
