namespace Vantorix.Game;

// Two bosses that fight side by side. When one of them is dead, the other gets stronger, or a stronger clone takes its
// place.
public partial class BossVariant
{
    /// <summary>Hue shift of the first boss, to tell it from the second.</summary>
    const float FirstBossHue = -40;

    /// <summary>Hue shift of the last one left.</summary>
    const float SurvivorHue = 40;
    const float CloneSpeedIncrease = 0.3f;

    public bool IsPair;

    /// <summary>Whether a stronger clone replaces the survivor.</summary>
    public bool IsSurvivorReplaced;

    /// <summary>Place of the right boss. The left one has the opposite X.</summary>
    public Vector2 PairOffset = new(1, 0);
    public float PairMoveRangeFactor = 0.6f;

    /// <summary>Scale of the two bodies, so that both fit next to each other.</summary>
    public float PairScale = 1;

    /// <summary>The boss that will replace the survivor. It is inactive before that.</summary>
    GameObject? strongerClone;

    void SetUpPair()
    {
        PlaceSideBySide(this, Bosses[0], this, Bosses[1]);
        // Mini-bosses have no controller.
        if (FindController(Bosses[0]) is { } first && FindController(Bosses[1]) is { } second)
            Link(first, second);
    }

    static BossController? FindController(GameObject boss) => boss.GetInChildren<BossController>(inactive: true);

    /// <summary>Places two different bosses next to each other.</summary>
    internal static void PlaceSideBySide(BossVariant left, BossVariant right) =>
        PlaceSideBySide(left, left.Bosses[0], right, right.Bosses[0]);

    static void PlaceSideBySide(BossVariant left, GameObject leftBoss, BossVariant right, GameObject rightBoss)
    {
        left.PlaceAtSide(leftBoss, side: -1);
        right.PlaceAtSide(rightBoss, side: 1);
        DrawBehindOther(rightBoss);
    }

    /// <param name="side">-1 for the left side, 1 for the right one.</param>
    void PlaceAtSide(GameObject boss, int side)
    {
        boss.Transform.LocalPosition = PairOffset with { X = side * PairOffset.X };
        // The bodies and the range of their moves shrink, so that the bosses touch neither each other nor the edge of
        // the screen. Campaign bosses shrink twice: themselves, and with the BossMove around them.
        foreach (BossController body in boss.GetAllInChildren<BossController>(inactive: true))
            body.Transform.LocalScale *= PairScale;
        foreach (JumpingBossMove mover in boss.GetAllInChildren<JumpingBossMove>(inactive: true))
            mover.Waypoints.ForEach(point => point.LocalPosition *= new Vector2(PairMoveRangeFactor, 1));
        foreach (BossMove mover in boss.GetAllInChildren<BossMove>(inactive: true))
        {
            mover.Transform.LocalScale *= PairScale;
            mover.Waypoints.ForEach(point => point.LocalPosition *= new Vector2(PairMoveRangeFactor, 1));
        }
        ShortenBar(boss, side);
    }

    /// <summary>Shortens the health bars of a pair and places them side by side.</summary>
    static void ShortenBar(GameObject boss, int side)
    {
        if (boss.Transform.Find("Health") is not { } bar)
            return;
        bar.LocalPosition -= boss.Transform.LocalPosition - new Vector2(side * 1.42f, 0);
        bar.LocalScale = new Vector2(0.48f, 1);
    }

    static void DrawBehindOther(GameObject boss)
    {
        List<SpriteRenderer> renderers = boss.GetAllInChildren<SpriteRenderer>(inactive: true);
        int layerCount =
            renderers.Max(static renderer => renderer.Order) - renderers.Min(static renderer => renderer.Order) + 1;
        renderers.ForEach(renderer => renderer.Order -= layerCount);
    }

    void Link(BossController first, BossController second)
    {
        foreach (BossController boss in new[] { first, second })
        {
            boss.GetOrAdd<HueShifter>();
            boss.GetOrAdd<BossGrief>().Hue = SurvivorHue;
        }
        first.Get<HueShifter>()!.Hue = FirstBossHue;
        if (IsSurvivorReplaced)
            strongerClone = CreateStrongerClone();
        BossPair.Link(first, second, strongerClone);
    }

    GameObject CreateStrongerClone()
    {
        // Created outside the wave, because a wave activates everything below it.
        GameObject clone = Templates.Create(Template, active: false);
        Configure(clone);
        // The clone is strong already, so its grief need not double its speed as well.
        BossGrief grief = FindController(clone)!.GetOrAdd<BossGrief>();
        grief.AnimationSpeedBonus = CloneSpeedIncrease;
        grief.BulletSpeedBonus = CloneSpeedIncrease / 2;
        foreach (JumpingBossMove mover in clone.GetAllInChildren<JumpingBossMove>(inactive: true))
            mover.HasStartMove = false;
        return clone;
    }

    protected override void OnDestroy()
    {
        if (strongerClone.Exists())
            strongerClone.Destroy();
    }
}
