namespace Vantorix.Game;

/// <summary>
/// Eight ice spears form around the ship, fly up and explode. At the highest level, four more follow that explode into
/// crosses. The skill starts at that level, so no card offers it.
/// </summary>
sealed class IceSpearsSkill : ActiveSkill
{
    const float ACCUMULATE_TIME = 1.2f;
    const float CAST_TIME = 0.6f;
    const float FLY_TIME = 0.4f;
    const float HoldSeconds = 0.3f;
    const int fireNum = 8;

    static readonly (Vector2 Place, float Distance)[] Spears =
    [
        (new(-0.9f, 0.5f), 5),
        (new(0.9f, 0.5f), 5),
        (new(-1.7f, -0.1f), 4),
        (new(1.7f, -0.1f), 4),
    ];

    readonly SkillShot?[] gathered = new SkillShot?[Spears.Length];
    SkillSteps? volley;

    public override void Initialize() => SetLevel(MAX_LEVEL);

    /// <summary>There is no cooldown. Each activation fires one volley.</summary>
    public override void SkillExecute() { }

    protected override void Activate()
    {
        volley ??= new SkillSteps();
        volley.Clear();
        for (int i = 0; i < fireNum; i++)
            Cast(CAST_TIME * i, i % Spears.Length, isCross: false);
        if (SkillLevel == MAX_LEVEL)
        {
            for (int i = 0; i < Spears.Length; i++)
                Cast(CAST_TIME * fireNum + ACCUMULATE_TIME, i, isCross: true);
        }
        volley.Run();
    }

    void Cast(float time, int spear, bool isCross) =>
        volley!.At(time, () => Gather(spear)).At(time + ACCUMULATE_TIME + HoldSeconds, () => Throw(spear, isCross));

    /// <summary>Lets a spear grow beside the ship.</summary>
    void Gather(int spear)
    {
        SkillShot ice = gathered[spear] = Place("UniverseX/Shots/IceSpear", ShipPosition + Spears[spear].Place);
        ice.CanLeaveScreen = true;
        ice.Transform.SetParent(Player.Instance.Transform);
        ice.Transform.TweenScale(1, ACCUMULATE_TIME).From(0.1f).Ease(Ease.OutQuad);
        Play("frost", 0.4f, 1.4f);
    }

    void Throw(int spear, bool isCross)
    {
        SkillShot ice = gathered[spear]!;
        gathered[spear] = null;
        ice.Transform.SetParent(null);
        Vector2 to = ice.Transform.Position + new Vector2(0, Spears[spear].Distance);
        ice.Transform.TweenPosition(to, FLY_TIME)
            .Ease(Ease.Linear)
            .OnComplete(() =>
            {
                ice.End();
                Blast("UniverseX/Blasts/Ice", to);
                if (isCross)
                {
                    for (int arm = 0; arm < 4; arm++)
                        Shoot("UniverseX/Shots/IceSpear", to, 90 * arm);
                }
                Play("frost");
            });
    }

    /// <summary>The arms of a cross hurt and freeze the enemies that they pass.</summary>
    public override void OnHit(SkillShot shot, IDamageable target)
    {
        Hurt(target, IDamageable.HitImpactType.Penetrate);
        TryApplyEffect(target, AOEDamage.EFFECT.FREEZE, Data.EffectHIT / 100);
    }

    /// <summary>Removes the spears that are still growing. Those in flight explode all the same.</summary>
    public override void Stop()
    {
        volley?.Stop();
        foreach (SkillShot? ice in gathered)
            ice?.End();
        Array.Clear(gathered);
    }
}
