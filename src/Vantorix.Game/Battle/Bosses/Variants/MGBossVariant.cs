namespace Vantorix.Game;

public enum BoolState { Default = 0, True = 1, False = 2 }

/// <summary>On the root of a boss wave: makes its boss from a template, in one or several copies, as strong as this battle wants it.</summary>
public partial class MGBossVariant : Component
{
    /// <summary>What is made.</summary>
    public string template = "";

    /// <summary>The name of who was made: his picture and his words are called after him.</summary>
    public string Body => template[(template.LastIndexOf('/') + 1)..];

    /// <summary>Other blood: a palette for all its pictures.</summary>
    public string palette = "";

    /// <summary>What tells him from the others with his body.</summary>
    public string sign = "";
    public string bossId = "";

    public Sprite Portrait => BossBook.PortraitOf(Body, sign, palette);

    /// <summary>What it breathes, beside its own shots.</summary>
    public ElementType breath;

    /// <summary>An attack that its body does not have.</summary>
    public string trick = "";

    /// <summary>He begins with it.</summary>
    public bool opensWithTrick;

    /// <summary>Steps of more bullets for his special shots.</summary>
    public int plenty;

    /// <summary>His way into the field; from above when empty.</summary>
    public string comes = "";

    /// <summary>Parts without which his shield falls.</summary>
    public string[] shieldedBy = [];

    /// <summary>Lost arms come back.</summary>
    public bool regrows;

    /// <summary>He sends them now and then in place of a shot.</summary>
    public TrapType[] traps = [];

    /// <summary>Its colours turn by so many degrees as it crosses the field.</summary>
    public float hueAcross;

    /// <summary>A pair whose last one is replaced by a greater one.</summary>
    public bool grief;
    public int spawnCount = 1;
    public Vector2 duoBoss_posOffset = new(1, 0);
    public float duoBoss_posMult = 0.6f;

    /// <summary>Of a pair's bodies, so that they find room beside each other.</summary>
    public float duoBoss_scale = 1;

    public float maxHP = 1000, healthMult = 1, bulletSpeedMult = 1, animSpeedMult = 1;

    /// <summary>How long a fight is meant to last, where the mode wants that; 0 leaves it to health and fire.</summary>
    public float seconds;
    public BoolState canBlockDmg, canHeal, modulesCanDie;

    /// <summary>-1 keeps the template's.</summary>
    public int hasDieAnim = -1;
    public bool flyAwayEnabled = true;

    /// <summary>From the end of that phase it flees; -1 never.</summary>
    public int fleesFrom = -1;
    public int[] idleRange = [];
    public float[] spawnActionDelay = [];
    public List<IntList> disabledShots = [];
    public List<int> shipDropOnRematch = [];

    /// <summary>Paths below the controller that are switched off, and "path|method" that is called.</summary>
    public List<string> deactivatedObjects = [], invokes = [];

    public string pathPrefix = "";
    public List<MGBossVariant_ShotSetting> shotSettings = [];
    public List<MGBossVariant_ShotCtrlSetting> shotCtrlSettings = [];

    public GameObject? instObject;

    /// <summary>Shorter and calmer, by the share of a fight of its own.</summary>
    public void Ease(float share)
    {
        seconds *= share;
        animSpeedMult *= MathF.Sqrt(share);
        bulletSpeedMult *= MathF.Sqrt(share);
    }
    public GameObject?[] instObjects = [];
    public List<GameObject> lstInstObjs = [];

    /// <summary>One of a pair has other colours than his twin, and who is left of them changes his.</summary>
    const float TwinHue = -40, GriefHue = 40;
    const float GreaterPace = 0.3f;

    GameObject? greater;
    bool isPlaced;
    BossEndurance? endurance;

    /// <summary>Modes in which the battle's flow says when.</summary>
    static bool WaitsForFlow => GameManager.Instance is { } battle && (battle.isHeroMode || battle.isPvP || battle.survival);

    protected override void Wake()
    {
        if (!WaitsForFlow)
            ApplyDifficult();
    }

    protected override void PhysicsStep()
    {
        if (lstInstObjs.Count > 0 && !lstInstObjs.Exists(static boss => boss.IsAlive() && boss.ActiveSelf))
            GameObject.Destroy();
    }

    /// <summary>Also called again, when the battle has changed the health: what there is already is only set anew.</summary>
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
        else if (greater.IsAlive())
            Prepare(greater);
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
            MakeRoom(copy, i, spawnCount);
            if (copy.GetInChildren<MGBossController>(inactive: true) is { } head)
                bosses.Add(head);
        }
        if (bosses is [var one, var other])
            Pair(one, other);
    }

    /// <summary>Two different ones share the field.</summary>
    internal static void StandTogether(MGBossVariant one, MGBossVariant other)
    {
        one.MakeRoom(one.instObjects[0]!, 0, 2);
        other.MakeRoom(other.instObjects[0]!, 1, 2);
    }

    void MakeRoom(GameObject copy, int place, int count)
    {
        float side = place < count / 2 ? -1 : 1;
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
        if (place > 0)
            LayBehind(copy, place);
    }

    /// <summary>The health of a pair stands side by side.</summary>
    static void ShortenBar(GameObject copy, float side)
    {
        if (copy.Transform.Find("Health") is not { } bar)
            return;
        bar.LocalPosition -= copy.Transform.LocalPosition - new Vector2(side * 1.42f, 0);
        bar.LocalScale = new Vector2(0.48f, 1);
    }

    static void LayBehind(GameObject copy, int place)
    {
        List<SpriteRenderer> pictures = copy.GetAllInChildren<SpriteRenderer>(inactive: true);
        int span = pictures.Max(static p => p.Order) - pictures.Min(static p => p.Order) + 1;
        pictures.ForEach(picture => picture.Order -= span * place);
    }

    protected override void OnDestroy()
    {
        if (greater.IsAlive())
            greater.Destroy();
    }

    MGBossController Prepare(GameObject clone)
    {
        Recolour(clone);
        MGBossController whole = clone.GetInChildren<MGBossController>(inactive: true)!;
        Configure(whole, clone);
        return whole;
    }

    void Pair(MGBossController one, MGBossController other)
    {
        (one.sibling, other.sibling) = (other, one);
        Array.ForEach([one, other], static boss => boss.GameObject.GetOrAdd<MGColorChangeGroup>().presets = [GriefHue]);
        one.Get<MGColorChangeGroup>()!.hue = TwinHue;
        if (!grief || !one.grief_restoration)
        {
            one.grief_restoration = other.grief_restoration = false;
            return;
        }
        // A wave wakes all that lies in it, so the greater one waits elsewhere.
        GameObject clone = greater = Templates.Create(template, active: false);
        MGBossController whole = Prepare(clone);
        // He is great enough: his grief need not double his pace as well.
        (whole.grief_animSpdIncr, whole.grief_bulletSpdIncr) = (GreaterPace, GreaterPace / 2);
        foreach (MGBossMove mover in clone.GetAllInChildren<MGBossMove>(inactive: true))
            mover.hasStartMove = false;
        one.grief_clone = other.grief_clone = clone;
        lstInstObjs.Add(clone);
    }
}
