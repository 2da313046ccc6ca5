namespace Vantorix.Game;

/// <summary>
/// Small ships that take their positions, then dive one after another and explode twice. At the highest level, another
/// one crosses the whole screen at the end.
/// </summary>
sealed class SummonSuicideSquadSkill : ActiveSkill
{
    const float MoveSeconds = 0.6f;
    const float DiveInterval = 2;
    const float EntryDistance = 6;
    const float DiveDistance = 7;
    const float LongDiveDistance = 14;

    static readonly (Vector2 Post, float Heading)[] Posts =
    [
        (new(-3.2f, -2), -15),
        (new(3.2f, -2), 15),
        (new(-2, -4), -5),
        (new(2, -4), 5),
    ];
    static readonly int[] ShipsByLevel = [1, 2, 3, 4, 4];

    readonly CameraShaking.ShakingData shake = new() { intensity = 0.5f };
    readonly List<SkillShot> squad = [];
    SkillSteps? orders;

    public override int Id => 9;

    protected override void OnLevel()
    {
        orders ??= new SkillSteps();
        orders.Clear();
        int count = ShipsByLevel[Data.Level];
        float firstDive = Data.ExistTime + MoveSeconds;
        for (int i = 0; i < count; i++)
        {
            int ship = i;
            float diveTime = firstDive + DiveInterval * i;
            orders
                .At(diveTime, () => Send(ship, DiveDistance, MoveSeconds))
                .At(diveTime + MoveSeconds / 2, () => Explode(ship))
                .At(diveTime + MoveSeconds, () => Finish(ship));
        }
        if (SkillLevel < MAX_LEVEL)
            return;
        float lastDive = firstDive + DiveInterval * count;
        orders
            .At(lastDive, () => Send(count, LongDiveDistance, MoveSeconds))
            .At(lastDive + 0.3f, () => Shake(shake, 0.65f));
        orders.Repeat(5, lastDive + 0.12f, 0.1f, () => Explode(count)).At(lastDive + MoveSeconds, () => Finish(count));
    }

    protected override void Activate()
    {
        PutAway();
        for (int i = 0; i < ShipsByLevel[Data.Level]; i++)
            Summon(Posts[i].Post, Posts[i].Heading)
                .Transform.TweenPosition(Posts[i].Post, MoveSeconds)
                .Ease(Ease.Linear);
        if (SkillLevel == MAX_LEVEL)
            Summon(new Vector2(0, -3.4f), 0);
        orders!.Run();
    }

    SkillShot Summon(Vector2 post, float heading)
    {
        SkillShot ship = Place(
            "UniverseX/Shots/SquadShip",
            post - Angles.Direction(heading + 90) * EntryDistance,
            heading
        );
        ship.CanLeaveScreen = true;
        squad.Add(ship);
        return ship;
    }

    void Send(int ship, float distance, float seconds)
    {
        Transform transform = squad[ship].Transform;
        float factor = Rng.Range(1.1f, 1.3f);
        Vector2 target = transform.Position + transform.Up * (distance * factor);
        transform.TweenPosition(target, seconds * factor).Ease(Ease.Linear);
        Play("missile", 0.7f);
    }

    void Explode(int ship)
    {
        Blast("UniverseX/Blasts/Squad", squad[ship].Transform.Position);
        Play("explosion-medium");
    }

    void Finish(int ship)
    {
        Explode(ship);
        squad[ship].End();
    }

    void PutAway()
    {
        squad.ForEach(static ship => ship.End());
        squad.Clear();
    }

    public override void Stop()
    {
        base.Stop();
        orders?.Stop();
        PutAway();
    }
}
