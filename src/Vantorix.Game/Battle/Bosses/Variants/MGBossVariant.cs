namespace Vantorix.Game;

public enum BoolState
{
    Default = 0,
    True = 1,
    False = 2,
}

/// <summary>
/// Creates the boss of a wave from a template, in one or more copies and with the strength for this battle. It sits on
/// the root of the wave.
/// </summary>
public partial class MGBossVariant : Component
{
    public string template = "";

    /// <summary>Name of the template without its folder. The boss's portrait and texts are named after it.</summary>
    public string Body => template[(template.LastIndexOf('/') + 1)..];

    /// <summary>Colour palette for all of the boss's sprites.</summary>
    public string palette = "";

    /// <summary>Name of the decoration that distinguishes the boss from others with the same body.</summary>
    public string sign = "";
    public string bossId = "";

    public Sprite Portrait => BossBook.PortraitOf(Body, sign, palette);

    /// <summary>Element that the boss breathes at the ship, in addition to its shots.</summary>
    public ElementType breath;

    /// <summary>Name of an extra attack; see <see cref="BossTrick"/>.</summary>
    public string trick = "";

    /// <summary>Whether the boss begins the fight with its extra attack.</summary>
    public bool opensWithTrick;

    /// <summary>Number of steps by which the boss's special shots get more bullets.</summary>
    public int extraBulletSteps;

    /// <summary>
    /// How the boss enters the field; see <see cref="BossArrival"/>. Empty for the usual entry from above.
    /// </summary>
    public string comes = "";

    /// <summary>Parts that power the boss's shield.</summary>
    public string[] shieldedBy = [];

    /// <summary>Whether some destroyed arms revive.</summary>
    public bool regrows;

    /// <summary>Traps that the boss sends now and then in place of a shot.</summary>
    public TrapType[] traps = [];

    /// <summary>Degrees by which the boss's hue changes from one side of the field to the other.</summary>
    public float hueAcrossField;

    /// <summary>Whether the survivor of a pair is replaced by a stronger boss.</summary>
    public bool grief;
    public int spawnCount = 1;
    public Vector2 duoBoss_posOffset = new(1, 0);
    public float duoBoss_posMult = 0.6f;

    /// <summary>Scale of the two bodies of a pair, so that both fit next to each other.</summary>
    public float duoBoss_scale = 1;

    public float maxHP = 1000;
    public float healthMult = 1;
    public float bulletSpeedMult = 1;
    public float animSpeedMult = 1;

    /// <summary>
    /// Intended seconds of the fight, in modes that even out its length; 0 leaves it to health and firepower.
    /// </summary>
    public float seconds;
    public BoolState canBlockDmg;
    public BoolState canHeal;
    public BoolState modulesCanDie;

    /// <summary>Overrides whether the boss has a death animation: 1, 0, or -1 for the template's setting.</summary>
    public int hasDieAnim = -1;
    public bool flyAwayEnabled = true;

    /// <summary>The phase at whose end the boss flees; -1 for never.</summary>
    public int fleePhase = -1;
    public int[] idleRange = [];
    public float[] spawnActionDelay = [];
    public List<IntList> disabledShots = [];
    public List<int> shipDropOnRematch = [];

    /// <summary>
    /// Paths below the controller that are deactivated, and methods that are called, as "path|method".
    /// </summary>
    public List<string> deactivatedObjects = [];
    public List<string> invokes = [];

    public string pathPrefix = "";
    public List<MGBossVariant_ShotSetting> shotSettings = [];
    public List<MGBossVariant_ShotCtrlSetting> shotCtrlSettings = [];

    public GameObject? instObject;

    /// <summary>
    /// Makes the fight shorter and slower. <paramref name="share"/> is its length as a fraction of a separate boss
    /// battle.
    /// </summary>
    public void MakeEasier(float share)
    {
        seconds *= share;
        animSpeedMult *= MathF.Sqrt(share);
        bulletSpeedMult *= MathF.Sqrt(share);
    }

    public GameObject?[] instObjects = [];
    public List<GameObject> lstInstObjs = [];

    /// <summary>Hue shift of one boss of a pair, to tell it from its twin, and of the survivor.</summary>
    const float TwinHue = -40;
    const float GriefHue = 40;
    const float CloneSpeedIncrease = 0.3f;

    GameObject? strongerClone;
    bool isPlaced;
    BossEndurance? endurance;

    /// <summary>Whether the mode's own code calls <see cref="ApplyDifficult"/> when the boss is needed.</summary>
    static bool IsSetUpByMode =>
        GameManager.Instance is { } battle && (battle.isHeroMode || battle.isPvP || battle.survival);

    protected override void Wake()
    {
        if (!IsSetUpByMode)
            ApplyDifficult();
    }

    protected override void PhysicsStep()
    {
        if (lstInstObjs.Count > 0 && !lstInstObjs.Exists(static boss => boss.IsAlive() && boss.ActiveSelf))
            GameObject.Destroy();
    }

    /// <summary>
    /// Creates the boss and applies its settings. If the battle changes the health, this is called again, and only
    /// updates the existing copies.
    /// </summary>
    public void ApplyDifficult()
    {
        if (spawnCount < 1)
            return;
        if (instObjects.Length != spawnCount)
            instObjects = new GameObject?[spawnCount];
        for (int i = 0; i < spawnCount; i++)
        {
            instObject = instObjects[i] ??= Templates.Create(template, parent: Transform);
            _ApplyDifficult(spawnCount == 1);
        }
        if (spawnCount > 1 && !isPlaced)
            PlaceCopies();
        else if (strongerClone.IsAlive())
            ConfigureClone(strongerClone);
        isPlaced = true;
        foreach (GameObject? copy in instObjects)
            lstInstObjs.AddDistinct(copy!);
    }

    void PlaceCopies()
    {
        List<MGBossController> bosses = [];
        for (int i = 0; i < spawnCount; i++)
        {
            GameObject copy = instObjects[i]!;
            PlaceCopy(copy, i, spawnCount);
            if (copy.GetInChildren<MGBossController>(inactive: true) is { } boss)
                bosses.Add(boss);
        }
        if (bosses is [var first, var second])
            LinkPair(first, second);
    }

    /// <summary>Places two different bosses next to each other.</summary>
    internal static void PlaceSideBySide(MGBossVariant left, MGBossVariant right)
    {
        left.PlaceCopy(left.instObjects[0]!, 0, 2);
        right.PlaceCopy(right.instObjects[0]!, 1, 2);
    }

    void PlaceCopy(GameObject copy, int index, int count)
    {
        float side = index < count / 2 ? -1 : 1;
        copy.Transform.LocalPosition = duoBoss_posOffset with { X = side * duoBoss_posOffset.X };
        foreach (MGBossController boss in copy.GetAllInChildren<MGBossController>(inactive: true))
            boss.Transform.LocalScale *= duoBoss_scale;
        foreach (MGBossMove mover in copy.GetAllInChildren<MGBossMove>(inactive: true))
            mover.listTransform.ForEach(point => point.LocalPosition *= new Vector2(duoBoss_posMult, 1));
        foreach (BossMove mover in copy.GetAllInChildren<BossMove>(inactive: true))
        {
            mover.Transform.LocalScale *= duoBoss_scale;
            mover.listTransform.ForEach(point => point.LocalPosition *= new Vector2(duoBoss_posMult, 1));
        }
        ShortenBar(copy, side);
        if (index > 0)
            DrawBehind(copy, index);
    }

    /// <summary>Shortens the health bars of a pair and places them side by side.</summary>
    static void ShortenBar(GameObject copy, float side)
    {
        if (copy.Transform.Find("Health") is not { } bar)
            return;
        bar.LocalPosition -= copy.Transform.LocalPosition - new Vector2(side * 1.42f, 0);
        bar.LocalScale = new Vector2(0.48f, 1);
    }

    static void DrawBehind(GameObject copy, int index)
    {
        List<SpriteRenderer> renderers = copy.GetAllInChildren<SpriteRenderer>(inactive: true);
        int layerCount =
            renderers.Max(static renderer => renderer.Order) - renderers.Min(static renderer => renderer.Order) + 1;
        renderers.ForEach(renderer => renderer.Order -= layerCount * index);
    }

    protected override void OnDestroy()
    {
        if (strongerClone.IsAlive())
            strongerClone.Destroy();
    }

    MGBossController ConfigureClone(GameObject clone)
    {
        Recolour(clone);
        MGBossController boss = clone.GetInChildren<MGBossController>(inactive: true)!;
        Configure(boss, clone);
        return boss;
    }

    void LinkPair(MGBossController first, MGBossController second)
    {
        first.sibling = second;
        second.sibling = first;
        foreach (MGBossController boss in new[] { first, second })
            boss.GameObject.GetOrAdd<MGColorChangeGroup>().presets = [GriefHue];
        first.Get<MGColorChangeGroup>()!.hue = TwinHue;
        if (!grief || !first.grief_restoration)
        {
            first.grief_restoration = second.grief_restoration = false;
            return;
        }
        // Created outside the wave, because a wave activates everything below it.
        GameObject clone = strongerClone = Templates.Create(template, active: false);
        MGBossController cloneBoss = ConfigureClone(clone);
        // The clone is strong already, so its rage need not double its speed as well.
        cloneBoss.grief_animSpdIncr = CloneSpeedIncrease;
        cloneBoss.grief_bulletSpdIncr = CloneSpeedIncrease / 2;
        foreach (MGBossMove mover in clone.GetAllInChildren<MGBossMove>(inactive: true))
            mover.hasStartMove = false;
        first.grief_clone = second.grief_clone = clone;
        lstInstObjs.Add(clone);
    }
}
