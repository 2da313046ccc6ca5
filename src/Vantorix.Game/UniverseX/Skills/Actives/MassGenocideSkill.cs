namespace Vantorix.Game;

/// <summary>
/// A bomb that falls on a marked zone, and also hits the ship if it is still inside. At the highest level, a small spot
/// in the zone heals the ship instead.
/// </summary>
sealed class MassGenocideSkill : ActiveSkill
{
    const float FallSeconds = 1;
    const float FallHeight = 8;
    const float HealZoneDistance = 1.5f;
    const float HealRadius = 0.7f;
    static readonly Vector2 Zone = new(0, 1.4f);

    readonly CameraShaking.ShakingData shake = new() { intensity = 0.5f };
    SkillSteps? strike;
    GameObject? danger;
    GameObject? heal;

    protected override void Activate()
    {
        strike ??= new SkillSteps();
        strike.Clear();
        danger = Mark("UniverseX/DangerZone", Zone, Data.AOERange);
        if (SkillLevel == MAX_LEVEL)
            heal = Mark(
                "UniverseX/HealZone",
                Zone + Angles.Direction(Rng.Range(0f, 360f)) * HealZoneDistance,
                HealRadius
            );
        strike.At(Data.WaitTime, Drop).At(Data.WaitTime + FallSeconds, Explode).Run();
    }

    static GameObject Mark(string template, Vector2 at, float radius)
    {
        GameObject mark = Pools.Spawn(template, at);
        mark.Transform.LocalScale = new Vector2(radius);
        return mark;
    }

    void Drop()
    {
        Play("missile-heavy");
        SkillShot bomb = Place("UniverseX/Shots/Nuke", Zone + new Vector2(0, FallHeight), 180);
        bomb.CanLeaveScreen = true;
        bomb.Transform.LocalScale = new Vector2(SkillLevel < 3 ? 0.7f : 1.2f);
        bomb.Fly(FallHeight / FallSeconds);
        Pools.Despawn(bomb.GameObject, FallSeconds);
    }

    void Explode()
    {
        Blast("UniverseX/Blasts/Nuke", Zone);
        Play("explosion-bomb");
        Shake(shake, 0.5f);
        if (heal != null && Vector2.Distance(ShipPosition, heal.Transform.Position) <= HealRadius)
            ShipStatsManager.Instance.Heal(1);
        else if (Vector2.Distance(ShipPosition, Zone) <= Data.AOERange)
            Player.Instance.TakeBlast();
        Unmark();
    }

    void Unmark()
    {
        Pools.Despawn(danger);
        Pools.Despawn(heal);
        danger = heal = null;
    }

    public override void Stop()
    {
        base.Stop();
        strike?.Stop();
        Unmark();
    }
}
