namespace Vantorix.Game;

/// <summary>
/// Creates the boss of a wave, or a pair of them, from a template and with the settings for this battle. It sits on the
/// root of the wave.
/// </summary>
public partial class BossVariant : Component
{
    /// <summary>The boss, or the two of a pair.</summary>
    public readonly List<GameObject> Bosses = [];

    /// <summary>Whether the bosses exist, so that only their settings can change.</summary>
    bool isCreated;

    int BossCount => IsPair ? 2 : 1;

    /// <summary>Name of the template without its folder. The boss's portrait and texts are named after it.</summary>
    public string Body => Path.GetFileName(Template);

    public Sprite Portrait => BossCatalog.GetPortrait(Body, Sign, Palette);

    /// <summary>
    /// In live battles, the boss is created when its wave comes. All players wait until everybody has loaded the waves.
    /// </summary>
    protected override void Wake()
    {
        if (!BattleMode.Current.IsLive)
            CreateOrUpdateBoss();
    }

    /// <summary>Creates the boss. If it exists, applies its settings again, which the battle has changed.</summary>
    public void CreateOrUpdateBoss()
    {
        if (!isCreated)
        {
            CreateBosses();
            return;
        }
        Bosses.ForEach(Configure);
        if (strongerClone.Exists())
            Configure(strongerClone);
    }

    void CreateBosses()
    {
        for (int i = 0; i < BossCount; i++)
        {
            GameObject boss = Templates.Create(Template, parent: Transform);
            Bosses.Add(boss);
            // The wave of a single boss disappears with it.
            if (!IsPair)
                boss.GetOrAdd<LinkedLifetime>().LinkedObject = GameObject;
            Configure(boss);
        }
        if (IsPair)
            SetUpPair();
        isCreated = true;
    }

    /// <summary>Removes the wave when all of its bosses are gone.</summary>
    protected override void PhysicsStep()
    {
        bool isAnyLeft = IsActive(strongerClone) || Bosses.Exists(IsActive);
        if (isCreated && !isAnyLeft)
            GameObject.Destroy();

        static bool IsActive(GameObject? boss) => boss.Exists() && boss.IsActiveSelf;
    }
}
