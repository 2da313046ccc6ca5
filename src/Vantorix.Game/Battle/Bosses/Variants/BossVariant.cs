namespace Vantorix.Game;

/// <summary>
/// Creates the boss of a wave from a template, in one or more copies and with the strength for this battle. It sits on
/// the root of the wave.
/// </summary>
public partial class BossVariant : Component
{
    /// <summary>Hue shift of one boss of a pair, to tell it from its twin.</summary>
    const float SiblingHue = -40;

    /// <summary>Hue shift of the survivor of a pair.</summary>
    const float GriefHue = 40;
    const float CloneSpeedIncrease = 0.3f;

    public string Template = "";

    /// <summary>Colour palette for all of the boss's sprites.</summary>
    public string Palette = "";

    /// <summary>Name of the decoration that distinguishes the boss from others with the same body.</summary>
    public string Sign = "";
    public string BossId = "";

    /// <summary>Element that the boss breathes at the ship, in addition to its attacks.</summary>
    public ElementType BreathElement;

    /// <summary>Name of an extra attack; see <see cref="BossTrick"/>.</summary>
    public string TrickName = "";

    /// <summary>Whether the boss begins the fight with its extra attack.</summary>
    public bool OpensWithTrick;

    /// <summary>Number of steps by which the boss's special attacks get more bullets.</summary>
    public int ExtraBulletSteps;

    /// <summary>
    /// How the boss enters the field; see <see cref="BossArrival"/>. Empty for the usual entry from above.
    /// </summary>
    public string ArrivalName = "";

    /// <summary>Parts that power the boss's shield.</summary>
    public string[] ShieldGenerators = [];

    /// <summary>Whether some destroyed arms revive.</summary>
    public bool RegrowsArms;

    /// <summary>Traps that the boss sends now and then in place of an attack.</summary>
    public TrapType[] Traps = [];

    /// <summary>Degrees by which the boss's hue changes from one side of the field to the other.</summary>
    public float HueAcrossField;

    /// <summary>Whether the survivor of a pair is replaced by a stronger boss.</summary>
    public bool IsSurvivorReplaced;
    public int CopyCount = 1;

    /// <summary>Place of the right boss of a pair. The left one has the opposite X.</summary>
    public Vector2 PairOffset = new(1, 0);
    public float PairMoveRangeFactor = 0.6f;

    /// <summary>Scale of the two bodies of a pair, so that both fit next to each other.</summary>
    public float PairScale = 1;

    public float MaxHealth = 1000;
    public float BulletSpeedFactor = 1;
    public float AnimationSpeedFactor = 1;

    /// <summary>
    /// Intended seconds of the fight, in modes that even out its length; 0 leaves it to health and firepower.
    /// </summary>
    public float FightSeconds;

    /// <summary>The phase at whose end the boss flees; -1 for never.</summary>
    public int FleePhase = -1;

    /// <summary>
    /// Replaces <see cref="BossAttacks.MainAttackRoundsRange"/> of the boss; empty to keep it.
    /// </summary>
    public int[] MainAttackRoundsRange = [];

    /// <summary>Attacks of the template that the boss does not use.</summary>
    public List<List<int>> BlockedAttacksByPhase = [];

    /// <summary>The ship that the boss drops for a player who has only lost to it so far.</summary>
    public RematchShip? RematchShip;

    public GameObject?[] Copies = [];

    /// <summary>All copies, and the stronger boss that replaces the survivor of a pair.</summary>
    public List<GameObject> CreatedBosses = [];

    GameObject? strongerClone;
    bool hasPlacedCopies;
    BossEndurance? endurance;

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

    /// <summary>
    /// Makes the fight shorter and slower. <paramref name="share"/> is its length as a fraction of a separate boss
    /// battle.
    /// </summary>
    public void MakeEasier(float share)
    {
        FightSeconds *= share;
        AnimationSpeedFactor *= MathF.Sqrt(share);
        BulletSpeedFactor *= MathF.Sqrt(share);
    }

    /// <summary>Removes the wave when all of its bosses are gone.</summary>
    protected override void PhysicsStep()
    {
        if (CreatedBosses.Count > 0 && !CreatedBosses.Exists(static boss => boss.Exists() && boss.IsActiveSelf))
            GameObject.Destroy();
    }

    /// <summary>
    /// Creates the boss and applies its settings. If the battle changes the health, this is called again, and only
    /// updates the existing copies.
    /// </summary>
    public void CreateOrUpdateBoss()
    {
        if (CopyCount < 1)
            return;
        if (Copies.Length != CopyCount)
            Copies = new GameObject?[CopyCount];
        for (int i = 0; i < CopyCount; i++)
        {
            GameObject copy = Copies[i] ??= Templates.Create(Template, parent: Transform);
            // The wave of a single boss disappears with it.
            if (CopyCount == 1)
                copy.GetOrAdd<LinkedLifetime>().LinkedObject = GameObject;
            ConfigureCopy(copy);
        }
        if (CopyCount > 1 && !hasPlacedCopies)
            PlacePair();
        else if (strongerClone.Exists())
            ConfigureClone(strongerClone);
        hasPlacedCopies = true;
        foreach (GameObject? copy in Copies)
            CreatedBosses.AddDistinct(copy!);
    }

    void PlacePair()
    {
        List<BossController> bosses = [];
        for (int i = 0; i < CopyCount; i++)
        {
            GameObject copy = Copies[i]!;
            PlaceCopy(copy, i, CopyCount);
            if (copy.GetInChildren<BossController>(inactive: true) is { } boss)
                bosses.Add(boss);
        }
        if (bosses is [var first, var second])
            LinkPair(first, second);
    }

    /// <summary>Places two different bosses next to each other.</summary>
    internal static void PlaceSideBySide(BossVariant left, BossVariant right)
    {
        left.PlaceCopy(left.Copies[0]!, 0, 2);
        right.PlaceCopy(right.Copies[0]!, 1, 2);
    }

    void PlaceCopy(GameObject copy, int index, int count)
    {
        float side = index < count / 2 ? -1 : 1;
        copy.Transform.LocalPosition = PairOffset with { X = side * PairOffset.X };
        // The bodies and the range of their moves shrink, so that the bosses touch neither each other nor the edge of
        // the screen. Campaign bosses shrink twice: themselves, and with the BossMove around them.
        foreach (BossController boss in copy.GetAllInChildren<BossController>(inactive: true))
            boss.Transform.LocalScale *= PairScale;
        foreach (LeapingBossMove mover in copy.GetAllInChildren<LeapingBossMove>(inactive: true))
            mover.Waypoints.ForEach(point => point.LocalPosition *= new Vector2(PairMoveRangeFactor, 1));
        foreach (BossMove mover in copy.GetAllInChildren<BossMove>(inactive: true))
        {
            mover.Transform.LocalScale *= PairScale;
            mover.Waypoints.ForEach(point => point.LocalPosition *= new Vector2(PairMoveRangeFactor, 1));
        }
        ShortenBar(copy, side);
        if (index > 0)
            DrawBehindOthers(copy, index);
    }

    /// <summary>Shortens the health bars of a pair and places them side by side.</summary>
    static void ShortenBar(GameObject copy, float side)
    {
        if (copy.Transform.Find("Health") is not { } bar)
            return;
        bar.LocalPosition -= copy.Transform.LocalPosition - new Vector2(side * 1.42f, 0);
        bar.LocalScale = new Vector2(0.48f, 1);
    }

    static void DrawBehindOthers(GameObject copy, int index)
    {
        List<SpriteRenderer> renderers = copy.GetAllInChildren<SpriteRenderer>(inactive: true);
        int layerCount =
            renderers.Max(static renderer => renderer.Order) - renderers.Min(static renderer => renderer.Order) + 1;
        renderers.ForEach(renderer => renderer.Order -= layerCount * index);
    }

    void LinkPair(BossController first, BossController second)
    {
        foreach (BossController boss in new[] { first, second })
        {
            boss.GetOrAdd<HueShifter>();
            boss.GetOrAdd<BossGrief>().Hue = GriefHue;
        }
        first.Get<HueShifter>()!.Hue = SiblingHue;
        if (IsSurvivorReplaced)
            strongerClone = CreateStrongerClone();
        BossPair.Link(first, second, strongerClone);
    }

    /// <summary>Creates the boss that replaces the survivor of a pair.</summary>
    GameObject CreateStrongerClone()
    {
        // Created outside the wave, because a wave activates everything below it.
        GameObject clone = Templates.Create(Template, active: false);
        // The clone is strong already, so its grief need not double its speed as well.
        BossGrief grief = ConfigureClone(clone).GetOrAdd<BossGrief>();
        grief.AnimationSpeedBonus = CloneSpeedIncrease;
        grief.BulletSpeedBonus = CloneSpeedIncrease / 2;
        foreach (LeapingBossMove mover in clone.GetAllInChildren<LeapingBossMove>(inactive: true))
            mover.HasStartMove = false;
        CreatedBosses.Add(clone);
        return clone;
    }

    BossController ConfigureClone(GameObject clone)
    {
        Recolor(clone);
        BossController boss = clone.GetInChildren<BossController>(inactive: true)!;
        ConfigureBoss(boss);
        return boss;
    }

    protected override void OnDestroy()
    {
        if (strongerClone.Exists())
            strongerClone.Destroy();
    }
}
