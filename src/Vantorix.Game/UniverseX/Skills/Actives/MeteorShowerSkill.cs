namespace Vantorix.Game;

/// <summary>
/// After a short charge, meteors fall one after another on marked places in the upper half of the screen. The skill
/// starts at the highest level, so no card offers it.
/// </summary>
sealed class MeteorShowerSkill : ActiveSkill
{
    const float CHARGE_TIME = 0.5f;
    const float CAST_TIME = 0.55f;
    const float MarkSeconds = 0.4f;
    const float DAMAGE_AREA_X = 2.5f;
    const float DAMAGE_AREA_Y = 4.2f;

    /// <summary>Start of a meteor, relative to the place that it hits.</summary>
    static readonly Vector2 StartOffset = new(2.6f, 7);

    /// <summary>By level: number of meteors, and seconds between them.</summary>
    static readonly (int Meteors, float Interval)[] Showers =
    [
        (16, 0.35f),
        (22, 0.3f),
        (28, 0.25f),
        (34, 0.2f),
        (44, 0.15f),
    ];

    SkillSteps? shower;

    public override void Initialize() => SetLevel(MAX_LEVEL);

    /// <summary>There is no cooldown. Each activation causes one shower.</summary>
    public override void SkillExecute() { }

    protected override void Activate()
    {
        MGEffectAttacher charge = Pools.Spawn<MGEffectAttacher>("UniverseX/Effects/LaserCharge", ShipPosition);
        charge.target = Player.Instance.Transform;
        charge.detachDelay = CHARGE_TIME;
        Play("charge");
        (int meteors, float interval) = Showers[Data.Level];
        shower ??= new SkillSteps();
        shower.Clear();
        for (int i = 0; i < meteors; i++)
        {
            Vector2 at = Utilities.PositionRandom(-DAMAGE_AREA_X, DAMAGE_AREA_X, 0, DAMAGE_AREA_Y);
            float fallTime = CHARGE_TIME + i * interval;
            shower.At(fallTime, () => Fall(at, interval + MarkSeconds)).At(fallTime + CAST_TIME, () => Strike(at));
        }
        shower.Run();
    }

    void Fall(Vector2 at, float seconds)
    {
        Pools.Despawn(Pools.Spawn("UniverseX/MeteorMark", at), seconds);
        SkillShot meteor = Place(
            "UniverseX/Shots/Meteor",
            at + StartOffset,
            TargetDetection.AngleTo(at + StartOffset, at)
        );
        meteor.CanLeaveScreen = true;
        meteor.Fly(StartOffset.Length() / CAST_TIME);
        Pools.Despawn(meteor.GameObject, CAST_TIME);
    }

    void Strike(Vector2 at)
    {
        Blast("UniverseX/Blasts/Fire", at);
        Play("explosion-medium", 0.7f, Rng.Range(0.85f, 1.15f));
    }

    /// <summary>A shower that has begun is not interrupted.</summary>
    public override void Stop() { }
}
