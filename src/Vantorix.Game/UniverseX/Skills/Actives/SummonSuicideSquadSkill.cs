/*
 * Schedules a squad's attack in advance and refers to each ship by its index in the squad list.
 * ApplyLevel builds the timeline of dives, explosions and endings, and must run before Activate,
 * which summons the ships in the same order and starts it. Both take the number of ships from the
 * same table, so every scheduled index has a ship.
 */
namespace Vantorix.Game;

/// <summary>
/// Small ships that take their positions, and then dive one after another. Each explodes twice. At the highest level,
/// another one crosses the whole screen at the end, with explosions all the way.
/// </summary>
sealed class SummonSuicideSquadSkill : ActiveSkill
{
    const float MoveSeconds = 0.6f;
    const float DiveInterval = 2;
    const float EntryDistance = 6;
    const float DiveDistance = 7;
    const float LongDiveDistance = 14;

    // The explosions of the last ship on its way across the screen.
    const int ExplosionsOnTheWay = 5;
    const float FirstExplosionDelay = 0.12f;
    const float ExplosionInterval = 0.1f;
    const float ShakeDelay = 0.3f;
    const float ShakeSeconds = 0.65f;

    /// <summary>Where each ship waits, and the angle at which it dives.</summary>
    static readonly (Vector2 Post, float Heading)[] Posts =
    [
        (new(-3.2f, -2), -15),
        (new(3.2f, -2), 15),
        (new(-2, -4), -5),
        (new(2, -4), 5),
    ];
    static readonly int[] ShipsByLevel = [1, 2, 3, 4, 4];

    readonly CameraShaker.ShakeRequest shake = new() { Intensity = 0.5f };
    readonly List<SkillShot> squad = [];
    SkillSteps? steps;

    public override int Id => 9;

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        int count = ShipsByLevel[Data.LevelIndex];
        float secondsAtPost = Data.Lifetime;
        // The ships need MoveSeconds to reach their posts, so the waiting time counts from their
        // arrival. With a lifetime of 3, the dives start at 3.6, 5.6, 7.6 and so on.
        float firstDive = secondsAtPost + MoveSeconds;
        for (int i = 0; i < count; i++)
        {
            // The steps run long after the loop. If they captured i itself, they would all see its
            // final value, which is count.
            int index = i;
            float diveTime = firstDive + DiveInterval * i;
            steps
                .AddStep(diveTime, () => Dive(index, DiveDistance))
                .AddStep(diveTime + MoveSeconds / 2, () => Explode(index))
                .AddStep(diveTime + MoveSeconds, () => Finish(index));
        }
        if (SkillLevel < MaxLevel)
            return;
        // The extra ship is summoned after the others, so its index equals their number. With 4
        // ships it is index 4, and it dives one interval after the last of them.
        int lastIndex = count;
        float lastDive = firstDive + DiveInterval * count;
        steps
            .AddStep(lastDive, () => Dive(lastIndex, LongDiveDistance))
            .AddStep(lastDive + ShakeDelay, () => ShakeCamera(shake, ShakeSeconds))
            .AddRepeatedSteps(
                ExplosionsOnTheWay,
                lastDive + FirstExplosionDelay,
                ExplosionInterval,
                () => Explode(lastIndex)
            )
            .AddStep(lastDive + MoveSeconds, () => Finish(lastIndex));
    }

    protected override void Activate()
    {
        PutAway();
        for (int i = 0; i < ShipsByLevel[Data.LevelIndex]; i++)
            Summon(Posts[i].Post, Posts[i].Heading)
                .Transform.TweenPosition(Posts[i].Post, MoveSeconds)
                .Ease(Ease.Linear);
        // This ship gets no tween to its post. It stays at its starting point, 6 units below,
        // until its long dive.
        if (SkillLevel == MaxLevel)
            Summon(new Vector2(0, -3.4f), 0);
        steps!.Run();
    }

    SkillShot Summon(Vector2 post, float heading)
    {
        // Heading 0 points up, which is 90 degrees as a direction. The ship starts behind its
        // post, so it arrives along the line of its later dive: post (-3.2, -2) with heading -15
        // gives a start near (-4.75, -7.8).
        SkillShot ship = PlaceShot(
            "UniverseX/Shots/SquadShip",
            post - Angles.ToDirection(heading + 90) * EntryDistance,
            heading
        );
        ship.CanLeaveScreen = true;
        squad.Add(ship);
        return ship;
    }

    /// <param name="index">Index of the ship in the squad.</param>
    void Dive(int index, float distance)
    {
        Transform transform = squad[index].Transform;
        // The factor stretches distance and time alike, so the speed doesn't vary. The tween
        // outlasts MoveSeconds, and Finish catches the ship still moving, after exactly the given
        // distance.
        float lengthFactor = GameRandom.Range(1.1f, 1.3f);
        Vector2 target = transform.Position + transform.Up * (distance * lengthFactor);
        transform.TweenPosition(target, MoveSeconds * lengthFactor).Ease(Ease.Linear);
        PlaySound("missile", 0.7f);
    }

    void Explode(int index)
    {
        CauseBlast("UniverseX/Blasts/Squad", squad[index].Transform.Position);
        PlaySound("explosion-medium");
    }

    /// <summary>
    /// The ship stays in the list after its end, because removing it would shift the indices that
    /// later steps use.
    /// </summary>
    void Finish(int index)
    {
        Explode(index);
        squad[index].End();
    }

    void PutAway()
    {
        squad.ForEach(static ship => ship.End());
        squad.Clear();
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        PutAway();
    }
}
