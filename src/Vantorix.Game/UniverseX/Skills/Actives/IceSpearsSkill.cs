namespace Vantorix.Game;

/// <summary>
/// Eight ice spears form around the ship, fly up and explode. At the highest level, four more follow, which explode
/// into crosses. The skill starts at the highest level, so no card offers it.
/// </summary>
sealed class IceSpearsSkill : ActiveSkill
{
    const float GatherSeconds = 1.2f;
    const float SecondsBetweenSpears = 0.6f;
    const float FlightSeconds = 0.4f;
    const float HoldSeconds = 0.3f;
    const int SpearCount = 8;

    /// <summary>Where each spear forms, relative to the ship, and how far it flies.</summary>
    static readonly (Vector2 Place, float Distance)[] Spears =
    [
        (new(-0.9f, 0.5f), 5),
        (new(0.9f, 0.5f), 5),
        (new(-1.7f, -0.1f), 4),
        (new(1.7f, -0.1f), 4),
    ];

    readonly SkillShot?[] gathered = new SkillShot?[Spears.Length];
    SkillSteps? steps;

    public override void Initialize() => SetLevel(MaxLevel);

    /// <summary>There is no cooldown. Each activation fires one volley.</summary>
    public override void StartSkill() { }

    protected override void Activate()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        for (int i = 0; i < SpearCount; i++)
            ScheduleSpear(SecondsBetweenSpears * i, i % Spears.Length, isCross: false);
        if (SkillLevel == MaxLevel)
        {
            for (int i = 0; i < Spears.Length; i++)
                ScheduleSpear(SecondsBetweenSpears * SpearCount + GatherSeconds, i, isCross: true);
        }
        steps.Run();
    }

    void ScheduleSpear(float time, int spear, bool isCross) =>
        steps!
            .AddStep(time, () => Gather(spear))
            .AddStep(time + GatherSeconds + HoldSeconds, () => Throw(spear, isCross));

    /// <summary>Lets a spear grow beside the ship.</summary>
    void Gather(int spear)
    {
        SkillShot ice = gathered[spear] = PlaceShot("UniverseX/Shots/IceSpear", ShipPosition + Spears[spear].Place);
        ice.CanLeaveScreen = true;
        ice.Transform.SetParent(PlayerShip.Instance.Transform);
        ice.Transform.TweenScale(1, GatherSeconds).From(0.1f).Ease(Ease.OutQuad);
        PlaySound("frost", 0.4f, 1.4f);
    }

    void Throw(int spear, bool isCross)
    {
        SkillShot ice = gathered[spear]!;
        gathered[spear] = null;
        ice.Transform.SetParent(null);
        Vector2 target = ice.Transform.Position + new Vector2(0, Spears[spear].Distance);
        ice.Transform.TweenPosition(target, FlightSeconds)
            .Ease(Ease.Linear)
            .OnComplete(() =>
            {
                ice.End();
                CauseBlast("UniverseX/Blasts/Ice", target);
                if (isCross)
                {
                    for (int arm = 0; arm < 4; arm++)
                        Shoot("UniverseX/Shots/IceSpear", target, 90 * arm);
                }
                PlaySound("frost");
            });
    }

    /// <summary>The arms of a cross hurt and freeze the enemies that they pass.</summary>
    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        Hurt(target, IDamageable.HitImpactType.Penetrate);
        RollEffect(target, Blast.StatusEffectType.Freeze, Data.EffectChancePercent / 100);
    }

    /// <summary>Removes the spears that are still growing. Those in flight explode all the same.</summary>
    public override void Stop()
    {
        steps?.Stop();
        foreach (SkillShot? ice in gathered)
            ice?.End();
        Array.Clear(gathered);
    }
}
