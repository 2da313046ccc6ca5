namespace Vantorix.Game;

/// <summary>
/// A bomb that falls on a marked zone. If the ship is inside, it is hit as well. At the highest level, a small spot in
/// the zone heals the ship instead. Players know the skill as "Mass Strike". The name of the class is also that of its
/// data.
/// </summary>
sealed class MassGenocideSkill : ActiveSkill
{
    const float FallSeconds = 1;
    const float FallHeight = 8;
    const float HealZoneDistance = 1.5f;
    const float HealRadius = 0.7f;
    static readonly Vector2 ZoneCenter = new(0, 1.4f);

    readonly CameraShaker.ShakeRequest shake = new() { Intensity = 0.5f };
    SkillSteps? steps;
    GameObject? dangerMark;
    GameObject? healMark;

    protected override void Activate()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        dangerMark = Mark("UniverseX/DangerZone", ZoneCenter, Data.EffectRange);
        if (SkillLevel == MaxLevel)
            healMark = Mark(
                "UniverseX/HealZone",
                ZoneCenter + Angles.ToDirection(GameRandom.Range(0f, 360f)) * HealZoneDistance,
                HealRadius
            );
        steps.AddStep(Data.WaitTime, Drop).AddStep(Data.WaitTime + FallSeconds, Explode).Run();
    }

    static GameObject Mark(string template, Vector2 position, float radius)
    {
        GameObject mark = Pools.Spawn(template, position);
        mark.Transform.LocalScale = new Vector2(radius);
        return mark;
    }

    void Drop()
    {
        PlaySound("missile-heavy");
        SkillShot bomb = PlaceShot("UniverseX/Shots/Nuke", ZoneCenter + new Vector2(0, FallHeight), 180);
        bomb.CanLeaveScreen = true;
        bomb.Transform.LocalScale = new Vector2(SkillLevel < 3 ? 0.7f : 1.2f);
        bomb.Fly(FallHeight / FallSeconds);
        Pools.Despawn(bomb.GameObject, FallSeconds);
    }

    void Explode()
    {
        CauseBlast("UniverseX/Blasts/Nuke", ZoneCenter);
        PlaySound("explosion-bomb");
        ShakeCamera(shake, 0.5f);
        if (healMark != null && Vector2.Distance(ShipPosition, healMark.Transform.Position) <= HealRadius)
            UniverseXShipStats.Instance.Heal(1);
        else if (Vector2.Distance(ShipPosition, ZoneCenter) <= Data.EffectRange)
            PlayerShip.Instance.TakeBlast();
        Unmark();
    }

    void Unmark()
    {
        Pools.Despawn(dangerMark);
        Pools.Despawn(healMark);
        dangerMark = null;
        healMark = null;
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        Unmark();
    }
}
