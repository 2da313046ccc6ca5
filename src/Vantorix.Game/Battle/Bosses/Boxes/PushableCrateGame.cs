using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A boss's minigame. Crates sink in four columns, and the player's bullets push them up. Four aligned crates pay
/// like a slot machine, by their sprites, and destroy all small enemies.
/// </summary>
public partial class PushableCrateGame : Component
{
    public static PushableCrateGame? Instance;
    public static readonly List<PushableCrate> Crates = [];

    /// <summary>Seconds between the completion of a row and its explosion.</summary>
    public const float RowExplosionSeconds = 2;

    static PushableCrateGame() =>
        World.OnSceneEnd(static () =>
        {
            Instance = null;
            Crates.Clear();
        });

    // How crates come and move.

    public string CrateTemplate = "Bosses/Common/PushableCrate";
    public float[] FallSpeedRange = [0.5f, 1.4f];
    public float[] CrateHealthRange = [1500, 2100];
    public float[] SpawnIntervalRange = [4, 7];

    /// <summary>Height above which crates can be neither pushed nor hit.</summary>
    public float MaxPushableY;
    public float PushCooldown = 0.05f;
    public float DamagePerPush = 4;
    public float PushDistance = 0.25f;
    public int CratesPerRow = 4;

    /// <summary>
    /// Distance between the centres of the first and the last column, as a fraction of the screen's width.
    /// </summary>
    public float ColumnsWidthFraction = 0.7f;

    // How rows explode and pay.

    public int MinAlignedCrateCount = 4;

    /// <summary>Largest difference in height at which crates still count as aligned.</summary>
    public float MaxAlignGap = 0.5f;
    public List<CrateRowReward> Rewards = [];
    public string TokenTemplate = "Bosses/Common/CrateRewardToken";
    public string ExplosionChargeSound = "charge";
    public ParticleSystem[] RewardEffectsByTier = [];
    public string[] RewardSoundsByTier = [];

    /// <summary>Connects the crates of an exploding row.</summary>
    public LineRenderer RowLine = null!;

    /// <summary>Whether a row is charging its explosion. All crates stand still meanwhile.</summary>
    public bool IsRowExploding { get; private set; }

    /// <summary>Sprites that a crate can show: all those that occur in a reward.</summary>
    Sprite[] symbolSprites = [];

    /// <summary>Columns that get a crate before any other column gets its next one.</summary>
    readonly List<int> columnsLeft = [];
    int lastColumn = -1;

    protected override void Wake()
    {
        Instance = this;
        symbolSprites =
        [
            .. Rewards
                .SelectMany(static reward => reward.RequiredSymbols)
                .Select(static wanted => wanted.Sprite)
                .Distinct(),
        ];
        if (MaxPushableY == 0)
            MaxPushableY = Battlefield.HalfHeight - 1.5f;
    }

    protected override void OnEnable()
    {
        FirstTimeHint.Show("KnowsBoxes", "boss_hint_crates");
        RowLine.GameObject.SetActive(false);
        StartSpawning();
    }

    protected override void OnDisable()
    {
        // If a row is exploding, all crates are removed after that.
        if (IsRowExploding)
            return;
        // The player did not shoot these crates, so they explode without counting as kills.
        foreach (PushableCrate crate in Crates.ToArray())
            crate.ExplodeAndDespawn();
    }

    public void StartSpawning()
    {
        StopAllRoutines();
        StartRoutine(SpawnRepeatedly());
    }

    IEnumerator SpawnRepeatedly()
    {
        while (true)
        {
            yield return null;
            if (!IsRowExploding)
                SpawnCrate();
            yield return Wait.Seconds(SpawnIntervalRange.GetRandomFloatWithin());
        }
    }

    public void SpawnCrate()
    {
        const float HeightAboveScreen = 0.6f;
        int column = PickColumn();
        float width = 2 * Battlefield.HalfWidth * ColumnsWidthFraction;
        float x = width * ((float)column / (CratesPerRow - 1) - 0.5f);
        Vector2 position = new(x, Battlefield.HalfHeight + HeightAboveScreen);
        PushableCrate crate = Pools.Spawn<PushableCrate>(CrateTemplate, position);
        crate.SetFullHealth(CrateHealthRange.GetRandomFloatWithin());
        crate.Column = column;
        crate.FallSpeed = FallSpeedRange.GetRandomFloatWithin();
        crate.SymbolRenderer.Sprite = GameRandom.Pick(symbolSprites);
    }

    /// <summary>
    /// Returns the column of the next crate. All columns get one in random order before any gets another, and none gets
    /// two in succession.
    /// </summary>
    int PickColumn()
    {
        if (columnsLeft.Count == 0)
        {
            columnsLeft.AddRange(Enumerable.Range(0, CratesPerRow));
            GameRandom.Shuffle(columnsLeft);
            // The last entry is the next column.
            if (columnsLeft[^1] == lastColumn)
                (columnsLeft[^1], columnsLeft[0]) = (columnsLeft[0], columnsLeft[^1]);
        }
        lastColumn = columnsLeft[^1];
        columnsLeft.RemoveAt(columnsLeft.Count - 1);
        return lastColumn;
    }

    /// <summary>Aligns a new crate to steps of one push, because crates could not be brought level otherwise.</summary>
    public void AlignToPushSteps(PushableCrate crate)
    {
        float lowestY = Crates.Min(static other => other.Transform.Position.Y);
        float stepsAbove = MathF.Round((crate.Transform.Position.Y - lowestY) / PushDistance);
        crate.Transform.Position = crate.Transform.Position with { Y = lowestY + stepsAbove * PushDistance };
    }
}
