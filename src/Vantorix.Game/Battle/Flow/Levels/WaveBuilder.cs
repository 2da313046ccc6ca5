namespace Vantorix.Game;

/// <summary>
/// Turns a wave's plan into the records that its spawner reads. The same plan and seed give the same wave.
/// </summary>
public static class WaveBuilder
{
    /// <summary>Percentage of the enemies in an elemental wave that have its element.</summary>
    const float ElementPercent = 40;

    /// <summary>An enemy whose slot lies beyond these limits only flies through the field.</summary>
    const float Side = 4;
    const float Top = 7;

    const float RockSpan = 3.2f;
    const int RocksPerPowerUp = 4;

    /// <summary>Speed factor of a rock, by size.</summary>
    static readonly float[] RockSpeedFactors = [1, 0.9f, 0.75f];

    /// <summary>
    /// Seconds after which an enemy leaves its slot to fly at the ship, and seconds between one enemy and the next.
    /// </summary>
    const float FlyAttackDelay = 20;
    const float FlyAttackGap = 3;
    const float RoundGap = 2;
    const int MaxHunters = 3;
    const int MaxBombers = 2;
    const int Jellyfish = 13;

    /// <summary>
    /// For the enemies that start to fire late: how many there are, relative to those that fire from the start, and the
    /// factor for their shorter pauses.
    /// </summary>
    const float LateShooterRatio = 4;
    const float LateShooterIntervalFactor = 0.6f;

    /// <param name="join">Seconds after which more enemies start to fire. A quick player faces fewer of them.</param>
    public static WaveData Build(WavePlan plan, float strength, int gifts, int seed, float join = float.MaxValue)
    {
        Random chance = new(seed);
        WaveData wave = new()
        {
            NextFormationThreshold = plan.NextFormationThreshold,
            NextFormationDelay = plan.NextFormationDelay,
            SpecialEnemy = plan.SpecialEnemy,
            SpecialEnemyStrength = strength * plan.SpecialEnemyToughness,
            OutriderThreshold = plan.OutriderThreshold,
            Sky = plan.Sky,
        };
        if (plan.Formations.Length == 0)
            AddRocks(
                wave,
                plan,
                strength,
                plan.PowerUpCarriers
                    ??
                    [
                        .. Enumerable
                            .Range(1, Math.Min(gifts + 1, plan.Rocks / RocksPerPowerUp))
                            .Select(static gift => gift * RocksPerPowerUp - 2),
                    ],
                chance
            );
        for (int i = 0; i < plan.Formations.Length; i++)
        {
            if (LevelLibrary.Formations.TryGetValue(plan.Formations[i], out Formation? formation))
                AddEnemies(wave, plan, i, formation, strength, join, chance);
            else
                Log.Error($"There is no formation \"{plan.Formations[i]}\"");
        }
        // Power-ups come early in the wave, and never with two neighbours.
        foreach (int place in plan.PowerUpCarriers ?? Enumerable.Range(0, gifts).Select(static gift => 2 + gift * 3))
        {
            if (wave.Enemies.Count > 0)
                GivePower(wave, place % wave.Enemies.Count, strength);
        }
        return wave;
    }

    /// <summary>
    /// Makes an enemy drop power. If it only flies through, it has normal health at most, or else it would often
    /// escape.
    /// </summary>
    static void GivePower(WaveData wave, int place, float strength)
    {
        EnemyObject carrier = wave.Enemies[place];
        carrier.dropBonusEnemy = (int)DropBonusEnemy.bullet;
        if (wave.Flights[place].leaves)
            carrier.hp = Math.Min(carrier.hp, Math.Max(1, (int)MathF.Round(strength)));
    }

    static void AddEnemies(
        WaveData wave,
        WavePlan plan,
        int turn,
        Formation formation,
        float strength,
        float join,
        Random chance
    )
    {
        int[] kinds = plan.KindsOf(turn);
        int first = wave.Enemies.Count;
        foreach (FormationGroup group in formation.Groups)
        {
            EntryPath path = LevelLibrary.Paths[group.Path];
            for (int i = 0; i < group.Slots.Length; i++)
            {
                int number = wave.Enemies.Count;
                wave.Enemies.Add(
                    CreateEnemy(
                        plan,
                        kinds[(number - first) % kinds.Length],
                        strength * plan.ToughnessOf(turn),
                        join,
                        chance
                    )
                );
                EnemyFlyObject flight = CreateFlight(
                    plan,
                    path,
                    group,
                    i,
                    number - first,
                    formation.Count,
                    turn,
                    chance
                );
                flight.formation = turn;
                if (plan.VolleyInterval > 0)
                    JoinVolley(wave.Enemies[^1], flight, plan.VolleyInterval, number - first);
                wave.Flights.Add(flight);
                // All enemies that lunge are jellyfish, so that the player can recognise them.
                if (flight.isSquidMove)
                    wave.Enemies[^1].typeEnemy = Jellyfish;
            }
        }
        foreach (
            EnemyObject bomber in wave.Enemies.Skip(first).Where(static enemy => enemy.isFireBomb).Skip(MaxBombers)
        )
            bomber.isFireBomb = false;
        // At least one enemy always fires.
        if (plan.Fire > 0 && !wave.Enemies.Skip(first).Any(static enemy => enemy.isFire))
            wave.Enemies[first + chance.Next(formation.Count)].isFire = true;
        if (turn == 0)
            FireEarly(wave.Enemies, plan);
    }

    /// <summary>
    /// Lets a few enemies fire as soon as they are in place. They are spread over the formation and take turns, so that
    /// there are always bullets in the air.
    /// </summary>
    static void FireEarly(List<EnemyObject> figure, WavePlan plan)
    {
        const float Slower = 0.7f;
        const float Soon = 0.2f;
        int count = Math.Min(plan.EarlyShooters, figure.Count);
        for (int i = 0; i < count; i++)
        {
            EnemyObject one = figure[(2 * i + 1) * figure.Count / (2 * count)];
            one.isFire = true;
            one.isFireBomb = false;
            one.speedBullet = plan.Speed * Slower;
            one.timeLoop = plan.Interval;
            one.delayStartFire = Soon + i * plan.Interval / count;
        }
    }

    static EnemyObject CreateEnemy(WavePlan plan, int kind, float strength, float join, Random chance)
    {
        bool Hit(float percent) => chance.NextDouble() * 100 < percent;
        bool fires = Hit(plan.Fire);
        bool joins = !fires && join < float.MaxValue && Hit(LateShooterRatio * plan.Fire);
        int element = plan.Element != ElementType.None && Hit(ElementPercent) ? (int)plan.Element : 0;
        return new EnemyObject
        {
            hp = Math.Max(1, (int)MathF.Round(strength)),
            pointForDie = 10 + (int)(plan.Toughness * 10),
            dropBonus = true,
            percentBonus = (int)plan.Drop,
            typeEnemy = kind,
            isFire = fires || joins,
            isFireBomb = Hit(plan.Bombs),
            isLoop = true,
            timeLoop = plan.Interval * (joins ? LateShooterIntervalFactor : 1) * (0.85f + 0.3f * chance.NextSingle()),
            delayStartFire = (joins ? join : 0.8f) + 2.5f * chance.NextSingle(),
            speedBullet = plan.Speed,
            isShield = Hit(plan.Shield),
            timeDelayShield = 2 + 3 * chance.NextSingle(),
            bigEnemy = plan.Big > 0 && Hit(plan.Big) ? 1 : 0,
            isFrozenAttack = plan.Frost > 0 && Hit(plan.Frost),
            elemTrailType = element,
            elemDBombType = element,
        };
    }

    /// <summary>
    /// Makes an enemy fire at the same time as all others: the later it arrives, the shorter its first delay.
    /// </summary>
    static void JoinVolley(EnemyObject singer, EnemyFlyObject flight, float chorus, int number)
    {
        const float Frame = 1 / 60f;
        singer.isFire = true;
        singer.isFireBomb = false;
        singer.timeLoop = chorus;
        singer.delayStartFire = Math.Max(0, chorus - flight.delayTimeStart - number * Frame);
    }

    static EnemyFlyObject CreateFlight(
        WavePlan plan,
        EntryPath path,
        FormationGroup group,
        int place,
        int number,
        int count,
        int turn,
        Random chance
    )
    {
        int appear = plan.AppearOf(turn);
        bool isShielded = appear == WavePlan.Shielded;
        bool leaves = !path.IsLoop && (MathF.Abs(group.Slots[place].X) > Side || MathF.Abs(group.Slots[place].Y) > Top);
        EnemyFlyObject flight = new()
        {
            paths = path.For(group.Slots[place], group.Mirrored),
            isCurve = path.IsCurve,
            loopPath = path.IsLoop,
            durationMove = path.Seconds,
            delayTimeStart = group.Delay + place * group.Gap,
            durationHit = 1.7f,
            isNewAppear = path.IsLoop || leaves || isShielded ? 0 : appear,
            protectedEne = isShielded,
            leaves = leaves,
        };
        if (path.IsLoop || leaves)
            return flight;
        if (plan.Move == "" && chance.NextDouble() * 100 < plan.Dive)
        {
            flight.jumpToChar = true;
            flight.delayJump = 5 + 7 * chance.NextSingle();
        }
        else if (!SetSlotMovement(flight, plan.Move, number, count, isFirst: turn == 0))
        {
            flight.flyEndless = FlyAttackDelay + number * FlyAttackGap;
        }
        return flight;
    }

    /// <summary>
    /// Sets how an enemy moves once it is in its slot. Returns false if it should still fly at the ship after a while.
    /// Only a few enemies of the first formation hunt or lunge.
    /// </summary>
    static bool SetSlotMovement(EnemyFlyObject flight, string move, int number, int count, bool isFirst)
    {
        bool isHunter = isFirst && number % 3 == 0 && number < 3 * MaxHunters;
        switch (move)
        {
            case "swap":
                // An enemy that swaps places needs a neighbour that does not.
                flight.isSwapped = number % 2 == 0;
                flight.nextSwap = 2;
                return true;
            case "round":
                flight.isMoveRound = flight.isLoopMoveAround = true;
                flight.delayStartMoveAround = 3 + number * RoundGap;
                flight.delayNextMoveAround = 3 + count * RoundGap;
                return true;
            case "squid" when isHunter:
                flight.isSquidMove = true;
                flight.timeDelayMoveSquid = 1 + number * 0.6f;
                flight.durationSquidMove = 1.8f;
                flight.durationBetweenSquidMove = 1.6f;
                return true;
            case "hunt" when isHunter:
                flight.moveToChar = true;
                flight.durationMoveToChar = 2.8f;
                return true;
            case "wake":
                // Every third enemy sleeps until it is hit.
                flight.hitTofly = number % 3 == 0;
                return flight.hitTofly;
            case "tour" when isHunter:
                Vector2 slot = flight.paths[^1];
                flight.isTeleEnemy = true;
                flight.paths =
                [
                    slot,
                    slot with
                    {
                        X = -slot.X,
                    },
                    new Vector2(-slot.X, slot.Y - 1.6f),
                    slot with
                    {
                        Y = slot.Y - 1.6f,
                    },
                ];
                flight.durationMoveTele = 1.4f;
                return true;
            case "ring":
                // Each enemy moves on to the slot of the next one, and all move at the same time.
                flight.isSwappedEnemy = isFirst;
                flight.idSwap = number;
                flight.durationSwap = 1.5f;
                flight.totalPointSwap = count;
                flight.pathsPointSwap = [.. Enumerable.Range(number + 1, count).Select(place => place % count)];
                return isFirst;
            case "mirror":
                // After a while the formation turns into its mirror image.
                Vector2 now = flight.paths[^1],
                    over = now with { X = -now.X };
                flight.isMoveType2 = true;
                flight.durationTransit = 5;
                flight.durationNextPointV2 = 0.9f;
                flight.durationMove2 = 0.9f;
                flight.pathsV2 = [Vector2.Lerp(now, over, 0.5f) - new Vector2(0, 1.3f), over];
                return false;
            case "endless":
                flight.flyEndless = 3 + number * RoundGap;
                return true;
            default:
                return false;
        }
    }

    /// <summary>
    /// Adds the rocks, with an extra small one after each. The small ones are faster and overtake the large ones, and
    /// consecutive rocks fall far apart.
    /// </summary>
    static void AddRocks(WaveData wave, WavePlan plan, float strength, int[] gifts, Random chance)
    {
        const float GoldenRatio = 0.618034f;
        int[] sizes = plan.KindsOf(0);
        float start = chance.NextSingle();
        for (int i = 0; i < 2 * plan.Rocks; i++)
        {
            bool isBetween = i % 2 == 1;
            int size = isBetween ? 0 : sizes[i / 2 % sizes.Length];
            wave.Rocks.Add(
                new StoneObject
                {
                    x = RockSpan * (2 * ((start + i * GoldenRatio) % 1) - 1),
                    delayTime = i * plan.Interval / 20,
                    type = size + 1,
                    hp = Math.Max(1, (int)(strength * plan.Toughness * (isBetween ? 0.5f : 1 + size))),
                    isDrop = !isBetween,
                    percentDrop = isBetween ? 0 : (int)plan.Drop + 3 * size,
                    point = 10 * (size + 1),
                    speed = plan.Speed * RockSpeedFactors[size],
                }
            );
        }
        // Count only the main rocks, not the small ones in between.
        foreach (int place in gifts)
            wave.Rocks[2 * place % wave.Rocks.Count].hasPower = true;
    }
}
