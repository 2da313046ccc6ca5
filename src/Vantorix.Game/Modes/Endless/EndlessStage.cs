/*
 * Holds the fixed table of endless stages and looks them up by number. A number becomes an index
 * into All through Get, so the position of a row is its stage number and inserting or moving a row
 * renumbers the stages behind it. EndlessMode goes the other way with Array.IndexOf, then measures
 * passed waves against LastWave. That search uses record equality, which compares Bosses by
 * reference, so a rebuilt stage with equal values is not found and would show as number 0. Rows
 * are shared by all callers, and readonly guards neither the array elements nor the boss arrays.
 */
namespace Vantorix.Game;

/// <summary>A stage of the endless mode. Its waves and bosses come from the campaign.</summary>
/// <param name="LastWave">The wave that ends the stage.</param>
/// <param name="MinLevel">The first campaign level from which ordinary waves are taken.</param>
/// <param name="MaxLevel">The last of these levels.</param>
/// <param name="Bosses">The waves with a boss, each with the campaign level of the boss.</param>
public sealed record EndlessStage(
    int LastWave,
    int MinLevel,
    int MaxLevel,
    (int Wave, int Level)[] Bosses,
    RewardType Reward,
    int RewardAmount
)
{
    /// <summary>
    /// These short names let a table row give its reward and amount by position after the named
    /// arguments. C# allows this only while the named arguments stand in their declared positions,
    /// so reordering the record's parameters breaks the rows. In each row the waves of the bosses
    /// ascend and the last one equals LastWave, so a stage ends with a boss: stage 2 has bosses at
    /// waves 5 and 15 and ends at 15. A boss level may lie outside MinLevel to MaxLevel, as level 4
    /// does there with a range of 6 to 12.
    /// </summary>
    const RewardType Gold = RewardType.Gold;
    /// <summary>
    /// The amount depends on the reward type, so it cannot be compared across types: stage 2 gives
    /// 1 of this type, stage 17 gives 5, while stage 1 gives 3000 gold.
    /// </summary>
    const RewardType Crystal = RewardType.Crystal;
    /// <summary>
    /// Used by stages 4, 8, 11 and 14, with an amount of 1 in the first two and 2 in the others.
    /// </summary>
    const RewardType NormalChest = RewardType.NormalChest;
    /// <summary>
    /// Used by stages 9, 12, 15, 18 and 21. The amount rises from 1 to 2 at stage 18.
    /// </summary>
    const RewardType EpicChest = RewardType.EpicChest;
    /// <summary>
    /// Used by stages 20 and 22. Get clamps higher numbers, so Get(23) reads index 21 and returns
    /// stage 22 with this reward again.
    /// </summary>
    const RewardType MythicalChest = RewardType.MythicalChest;
    /// <summary>
    /// Used by stage 16 with an amount of 1 and by stage 19 with 2. Numbers below 1 never reach
    /// these rows, because Get(0) is clamped to stage 1.
    /// </summary>
    const RewardType MatrixTicket = RewardType.MatrixTicket;

    /// <summary>In the order in which they are played. The bosses are pairs of wave and level.</summary>
    public static readonly EndlessStage[] All =
    [
        new(LastWave: 10, MinLevel: 4, MaxLevel: 8, Bosses: [(10, 8)], Gold, 3000),
        new(LastWave: 15, MinLevel: 6, MaxLevel: 12, Bosses: [(5, 4), (15, 12)], Crystal, 1),
        new(LastWave: 20, MinLevel: 8, MaxLevel: 16, Bosses: [(10, 8), (20, 16)], Gold, 5000),
        new(LastWave: 25, MinLevel: 11, MaxLevel: 21, Bosses: [(5, 12), (15, 20), (25, 28)], NormalChest, 1),
        new(LastWave: 30, MinLevel: 13, MaxLevel: 26, Bosses: [(10, 16), (20, 24), (30, 32)], Gold, 10000),
        new(LastWave: 35, MinLevel: 16, MaxLevel: 31, Bosses: [(5, 12), (15, 20), (25, 28), (35, 36)], Crystal, 1),
        new(LastWave: 40, MinLevel: 19, MaxLevel: 36, Bosses: [(10, 16), (20, 24), (30, 32), (40, 40)], Crystal, 1),
        new(
            LastWave: 45,
            MinLevel: 23,
            MaxLevel: 42,
            Bosses: [(5, 20), (15, 28), (25, 36), (35, 44), (45, 52)],
            NormalChest,
            1
        ),
        new(
            LastWave: 50,
            MinLevel: 26,
            MaxLevel: 48,
            Bosses: [(10, 24), (20, 32), (30, 40), (40, 48), (50, 56)],
            EpicChest,
            1
        ),
        new(
            LastWave: 60,
            MinLevel: 28,
            MaxLevel: 54,
            Bosses: [(10, 12), (20, 20), (30, 36), (40, 52), (50, 60), (60, 68)],
            Crystal,
            2
        ),
        new(
            LastWave: 70,
            MinLevel: 29,
            MaxLevel: 60,
            Bosses: [(10, 16), (20, 24), (30, 40), (40, 56), (55, 64), (70, 72)],
            NormalChest,
            2
        ),
        new(
            LastWave: 80,
            MinLevel: 31,
            MaxLevel: 67,
            Bosses: [(10, 20), (20, 28), (30, 36), (40, 44), (50, 60), (65, 76), (80, 84)],
            EpicChest,
            1
        ),
        new(
            LastWave: 90,
            MinLevel: 33,
            MaxLevel: 74,
            Bosses: [(10, 24), (20, 32), (30, 48), (45, 64), (60, 72), (75, 80), (90, 88)],
            Crystal,
            3
        ),
        new(
            LastWave: 100,
            MinLevel: 36,
            MaxLevel: 81,
            Bosses: [(10, 28), (20, 44), (30, 52), (40, 60), (55, 68), (70, 84), (85, 92), (100, 100)],
            NormalChest,
            2
        ),
        new(
            LastWave: 110,
            MinLevel: 38,
            MaxLevel: 88,
            Bosses: [(10, 32), (20, 40), (35, 48), (50, 56), (65, 64), (80, 72), (95, 88), (110, 104)],
            EpicChest,
            1
        ),
        new(
            LastWave: 120,
            MinLevel: 41,
            MaxLevel: 96,
            Bosses: [(10, 36), (20, 44), (30, 52), (45, 60), (60, 68), (75, 76), (90, 84), (105, 92), (120, 108)],
            MatrixTicket,
            1
        ),
        new(
            LastWave: 130,
            MinLevel: 44,
            MaxLevel: 104,
            Bosses: [(10, 40), (20, 48), (40, 56), (55, 64), (70, 72), (85, 80), (100, 88), (115, 96), (130, 112)],
            Crystal,
            5
        ),
        new(
            LastWave: 140,
            MinLevel: 48,
            MaxLevel: 112,
            Bosses:
            [
                (10, 44),
                (20, 52),
                (35, 60),
                (50, 68),
                (65, 76),
                (80, 84),
                (95, 92),
                (110, 100),
                (125, 108),
                (140, 116),
            ],
            EpicChest,
            2
        ),
        new(
            LastWave: 150,
            MinLevel: 51,
            MaxLevel: 120,
            Bosses:
            [
                (15, 48),
                (30, 56),
                (45, 64),
                (60, 72),
                (75, 80),
                (90, 88),
                (105, 96),
                (120, 104),
                (135, 112),
                (150, 120),
            ],
            MatrixTicket,
            2
        ),
        new(
            LastWave: 160,
            MinLevel: 50,
            MaxLevel: 124,
            Bosses:
            [
                (20, 68),
                (40, 76),
                (55, 84),
                (70, 92),
                (85, 100),
                (100, 108),
                (115, 116),
                (130, 120),
                (145, 124),
                (160, 128),
            ],
            MythicalChest,
            1
        ),
        new(
            LastWave: 180,
            MinLevel: 44,
            MaxLevel: 128,
            Bosses:
            [
                (20, 80),
                (40, 88),
                (60, 96),
                (75, 100),
                (90, 104),
                (105, 108),
                (120, 112),
                (135, 116),
                (150, 124),
                (165, 128),
                (180, 132),
            ],
            EpicChest,
            2
        ),
        new(
            LastWave: 200,
            MinLevel: 47,
            MaxLevel: 140,
            Bosses:
            [
                (20, 76),
                (40, 80),
                (60, 92),
                (80, 100),
                (95, 108),
                (110, 112),
                (125, 120),
                (140, 124),
                (165, 128),
                (170, 132),
                (185, 136),
                (200, 140),
            ],
            MythicalChest,
            1
        ),
    ];

    /// <summary>Returns a stage by its number, from 1. If there is no such stage, returns the nearest one.</summary>
    public static EndlessStage Get(int number) => All[Math.Clamp(number, 1, All.Length) - 1];
}
