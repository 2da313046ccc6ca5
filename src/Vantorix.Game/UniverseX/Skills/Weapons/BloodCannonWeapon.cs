namespace Vantorix.Game;

/// <summary>Red drops that may make enemies bleed. Those fired at an angle sway as they fly.</summary>
sealed class BloodCannonWeapon : WeaponSkill
{
    const float FadeSeconds = 0.1f;

    /// <summary>Seconds between the first and the second volley.</summary>
    const float SecondVolleyDelay = 0.12f;

    // Start position and angle of each drop in a volley.
    static readonly (float X, float Y, float Angle)[] ThreeDrops = [(0, 0.4f, 0), (0.2f, 0.4f, -15), (-0.2f, 0.4f, 15)];
    static readonly (float X, float Y, float Angle)[] FourDrops =
    [
        (0.1f, 0.4f, 0),
        (-0.1f, 0.4f, 0),
        (0, 0.4f, -15),
        (0, 0.4f, 15),
    ];
    static readonly (float X, float Y, float Angle)[] FiveDrops = [.. ThreeDrops, (0.4f, 0.2f, -30), (-0.4f, 0.2f, 30)];

    /// <summary>By level: the drops of a volley, and whether it is fired twice.</summary>
    static readonly ((float X, float Y, float Angle)[] Drops, bool Twice)[] Volleys =
    [
        (ThreeDrops, Twice: false),
        (FourDrops, Twice: false),
        (FiveDrops, Twice: false),
        (ThreeDrops, Twice: true),
        (FourDrops, Twice: true),
    ];

    /// <summary>By level: seconds that a drop takes to turn from its angle to straight up.</summary>
    static readonly float[] SwingSecondsByLevel = [0.2f, 0.2f, 0.25f, 0.3f, 0.45f];

    SkillSteps? steps;

    protected override int[] NominalShotsByLevel => [4, 5, 6, 8, 10];

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        steps.AddRepeatedSteps(Volleys[Data.LevelIndex].Twice ? 2 : 1, 0, SecondVolleyDelay, Fire);
    }

    protected override void Activate() => steps!.Run();

    void Fire()
    {
        foreach ((float x, float y, float angle) in Volleys[Data.LevelIndex].Drops)
            Shoot("UniverseX/Shots/Blood", ShipPosition + new Vector2(x, y), angle)
                .Get<SwayMotion>()!
                .Sway(angle, SwingSecondsByLevel[Data.LevelIndex]);
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        shot.Get<SwayMotion>()!.Stop();
        shot.End(FadeSeconds);
        Hurt(target, IDamageable.HitImpactType.None);
        RollEffect(target, StatusEffectType.Wound, EffectChance);
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
    }
}

/// <summary>Turns an object from an angle to straight up and back, repeatedly.</summary>
sealed class SwayMotion : Component
{
    float startAngle;
    float halfPeriod;
    float elapsedSeconds;

    /// <param name="seconds">How long the object takes to turn from the angle to straight up.</param>
    public void Sway(float angle, float seconds)
    {
        startAngle = angle;
        halfPeriod = seconds;
        elapsedSeconds = 0;
    }

    public void Stop() => startAngle = 0;

    protected override void Update()
    {
        if (startAngle == 0)
            return;
        elapsedSeconds += Time.Delta;
        // From 0 to 1 on the way to straight up, and to 2 on the way back.
        float phase = elapsedSeconds / halfPeriod % 2;
        Transform.Rotation = startAngle * MathF.Abs(1 - phase);
    }
}
