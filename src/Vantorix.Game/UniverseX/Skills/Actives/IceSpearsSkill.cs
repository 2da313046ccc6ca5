namespace Vantorix.Game;

/// <summary>
/// Eight ice spears form around the ship, fly up and explode. At the highest level, four more follow, which explode
/// into crosses. No card offers this skill. Only the developers' panel can activate it, at any level.
/// </summary>
sealed class IceSpearsSkill : ActiveSkill
{
    const float FormingSeconds = 1.2f;
    const float SecondsBetweenSpears = 0.6f;
    const float FlightSeconds = 0.4f;
    const float HoldSeconds = 0.3f;
    const int SpearCount = 8;

    /// <summary>The places around the ship where spears form in turn, and how far they fly from there.</summary>
    static readonly (Vector2 Offset, float Distance)[] Places =
    [
        (new(-0.9f, 0.5f), 5),
        (new(0.9f, 0.5f), 5),
        (new(-1.7f, -0.1f), 4),
        (new(1.7f, -0.1f), 4),
    ];

    /// <summary>The spears that are forming, one in each place.</summary>
    readonly SkillShot?[] formingSpears = new SkillShot?[Places.Length];
    SkillSteps? steps;

    public override void Initialize() => SetLevel(MaxLevel);

    /// <summary>There is no cooldown. Each activation fires one volley.</summary>
    public override void StartSkill() { }

    protected override void Activate()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        for (int i = 0; i < SpearCount; i++)
            ScheduleSpear(SecondsBetweenSpears * i, i % Places.Length, isCross: false);
        if (SkillLevel == MaxLevel)
        {
            for (int place = 0; place < Places.Length; place++)
                ScheduleSpear(SecondsBetweenSpears * SpearCount + FormingSeconds, place, isCross: true);
        }
        steps.Run();
    }

    void ScheduleSpear(float time, int place, bool isCross) =>
        steps!
            .AddStep(time, () => FormSpear(place))
            .AddStep(time + FormingSeconds + HoldSeconds, () => Throw(place, isCross));

    void FormSpear(int place)
    {
        SkillShot spear = PlaceShot("UniverseX/Shots/IceSpear", ShipPosition + Places[place].Offset);
        formingSpears[place] = spear;
        spear.CanLeaveScreen = true;
        spear.Transform.SetParent(PlayerShip.Instance.Transform);
        spear.Transform.TweenScale(1, FormingSeconds).From(0.1f).Ease(Ease.OutQuad);
        PlaySound("frost", 0.4f, 1.4f);
    }

    void Throw(int place, bool isCross)
    {
        SkillShot spear = formingSpears[place]!;
        formingSpears[place] = null;
        spear.Transform.SetParent(null);
        Vector2 target = spear.Transform.Position + new Vector2(0, Places[place].Distance);
        spear
            .Transform.TweenPosition(target, FlightSeconds)
            .Ease(Ease.Linear)
            .OnComplete(() =>
            {
                spear.End();
                Explode(target, isCross);
            });
    }

    void Explode(Vector2 position, bool isCross)
    {
        CauseBlast("UniverseX/Blasts/Ice", position);
        if (isCross)
        {
            for (int arm = 0; arm < 4; arm++)
                Shoot("UniverseX/Shots/IceSpear", position, 90 * arm);
        }
        PlaySound("frost");
    }

    /// <summary>The arms of a cross hurt and freeze the enemies that they pass.</summary>
    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        Hurt(target, IDamageable.HitImpactType.Penetrate);
        RollEffect(target, StatusEffectType.Freeze, Data.EffectChancePercent / 100);
    }

    /// <summary>Removes the spears that are still forming. Those in flight explode all the same.</summary>
    public override void Stop()
    {
        steps?.Stop();
        foreach (SkillShot? spear in formingSpears)
            spear?.End();
        Array.Clear(formingSpears);
    }
}
