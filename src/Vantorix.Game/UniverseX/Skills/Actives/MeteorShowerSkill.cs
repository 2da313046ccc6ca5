namespace Vantorix.Game;

/// <summary>
/// After a short charge, meteors fall one after another on marked places in the upper half of the screen. No card
/// offers this skill. Only the developers' panel can activate it, at any level.
/// </summary>
sealed class MeteorShowerSkill : ActiveSkill
{
    const float ChargeSeconds = 0.5f;
    const float FallSeconds = 0.55f;
    const float MinMarkSeconds = 0.4f;
    const float MaxX = 2.5f;
    const float MaxY = 4.2f;

    /// <summary>Start of a meteor, relative to the place that it hits.</summary>
    static readonly Vector2 StartOffset = new(2.6f, 7);

    /// <summary>By level: number of meteors, and seconds between them.</summary>
    static readonly (int Meteors, float Interval)[] ShowersByLevel =
    [
        (16, 0.35f),
        (22, 0.3f),
        (28, 0.25f),
        (34, 0.2f),
        (44, 0.15f),
    ];

    SkillSteps? steps;

    public override void Initialize() => SetLevel(MaxLevel);

    /// <summary>There is no cooldown. Each activation causes one shower.</summary>
    public override void StartSkill() { }

    protected override void Activate()
    {
        FollowingEffect charge = Pools.Spawn<FollowingEffect>("UniverseX/Effects/LaserCharge", ShipPosition);
        charge.Target = PlayerShip.Instance.Transform;
        charge.DetachAfter(ChargeSeconds);
        PlaySound("charge");
        (int meteors, float interval) = ShowersByLevel[Data.LevelIndex];
        steps ??= new SkillSteps();
        steps.Clear();
        // The slower the shower, the longer the marks stay, so that there are always a few of them.
        float markSeconds = MinMarkSeconds + interval;
        for (int i = 0; i < meteors; i++)
        {
            Vector2 position = UniverseXRandom.PickPosition(-MaxX, MaxX, 0, MaxY);
            float fallTime = ChargeSeconds + i * interval;
            steps
                .AddStep(fallTime, () => Fall(position, markSeconds))
                .AddStep(fallTime + FallSeconds, () => Strike(position));
        }
        steps.Run();
    }

    void Fall(Vector2 position, float markSeconds)
    {
        Pools.Despawn(Pools.Spawn("UniverseX/MeteorMark", position), markSeconds);
        SkillShot meteor = PlaceShot(
            "UniverseX/Shots/Meteor",
            position + StartOffset,
            TargetDetection.GetAngle(position + StartOffset, position)
        );
        meteor.CanLeaveScreen = true;
        meteor.Fly(StartOffset.Length() / FallSeconds);
        Pools.Despawn(meteor.GameObject, FallSeconds);
    }

    void Strike(Vector2 position)
    {
        CauseBlast("UniverseX/Blasts/Fire", position);
        PlaySound("explosion-medium", 0.7f, GameRandom.Range(0.85f, 1.15f));
    }

    /// <summary>A shower that has begun is not interrupted.</summary>
    public override void Stop() { }
}
