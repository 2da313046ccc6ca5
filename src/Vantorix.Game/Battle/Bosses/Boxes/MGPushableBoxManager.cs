using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A boss's minigame. Boxes sink in four columns, and the player's bullets push them up. Four aligned boxes pay like a
/// slot machine, by their sprites, and destroy all small enemies.
/// </summary>
public partial class MGPushableBoxManager : Component
{
    public static MGPushableBoxManager? instance;
    public static readonly List<MGPushableBox> boxes = [];
    public const float expSeqDuration = 2;

    static MGPushableBoxManager() =>
        World.OnSceneEnd(static () =>
        {
            instance = null;
            boxes.Clear();
        });

    public string boxTemplate = "Bosses/Common/PushBox";
    public string tokenTemplate = "Bosses/Common/BoxToken";

    /// <summary>Height above which boxes can be neither pushed nor hit.</summary>
    public float maxPushableY;
    public float pushCooldown = 0.05f;
    public float pushDamage = 4;
    public float pushDistance = 0.25f;
    public float[] fallSpeed = [0.5f, 1.4f];
    public float[] boxHP = [1500, 2100];
    public float[] boxSpawnTimeGap = [4, 7];
    public int boxesPerRow = 4;

    /// <summary>
    /// Distance between the centres of the first and the last column, as a fraction of the screen's width.
    /// </summary>
    public float columnScale = 0.7f;

    /// <summary>Sprites that a box can show: all those that occur in a reward.</summary>
    Sprite[] smSprites = [];

    readonly List<int> availBoxIndexes = [];
    int lastBoxIndex = -1;

    protected override void Wake()
    {
        instance = this;
        smSprites =
        [
            .. rewards
                .SelectMany(static reward => reward.requirements)
                .Select(static wanted => wanted.sprite)
                .Distinct(),
        ];
        if (maxPushableY == 0)
            maxPushableY = GameManager.screenHalfHeight - 1.5f;
    }

    protected override void OnEnable()
    {
        FirstTimeHint.Show("KnowsBoxes", "boss_boxes");
        lrConnector.GameObject.SetActive(false);
        StartSpawning();
    }

    /// <summary>If a row is exploding, its routine removes all boxes at the end.</summary>
    protected override void OnDisable()
    {
        if (isPlayingExpSeq)
            return;
        // Burst instead of Kill: the player did not shoot these boxes, so they must not count as kills.
        foreach (MGPushableBox box in boxes.ToArray())
            box.Burst();
    }

    public void StartSpawning()
    {
        StopAllRoutines();
        StartRoutine(SpawnLoop());
    }

    IEnumerator SpawnLoop()
    {
        while (true)
        {
            yield return null;
            if (!isPlayingExpSeq)
                SpawnBox();
            yield return Wait.Seconds(boxSpawnTimeGap.GetRandomWithin());
        }
    }

    public void SpawnBox()
    {
        int column = NextColumn();
        float width = 2 * GameManager.screenHalfWidth * columnScale;
        float x = width * ((float)column / (boxesPerRow - 1) - 0.5f);
        Vector2 position = new(x, GameManager.screenHalfHeight + 0.6f);
        MGPushableBox box = Pools.Spawn<MGPushableBox>(boxTemplate, position);
        box.SetHp(boxHP.GetRandomWithin());
        box.boxIndex = column;
        box.fallSpeed = fallSpeed.GetRandomWithin();
        box.srSlot.Sprite = Rng.Pick(smSprites);
    }

    /// <summary>
    /// Returns the columns in random order, each once per round and never the same one twice in succession.
    /// </summary>
    int NextColumn()
    {
        if (availBoxIndexes.Count == 0)
        {
            availBoxIndexes.AddRange(Enumerable.Range(0, boxesPerRow));
            Rng.Shuffle(availBoxIndexes);
            if (availBoxIndexes[^1] == lastBoxIndex)
                (availBoxIndexes[^1], availBoxIndexes[0]) = (availBoxIndexes[0], availBoxIndexes[^1]);
        }
        lastBoxIndex = availBoxIndexes[^1];
        availBoxIndexes.RemoveAt(availBoxIndexes.Count - 1);
        return lastBoxIndex;
    }

    /// <summary>Aligns a new box to steps of one push, because boxes could not be brought level otherwise.</summary>
    public void CorrectPos(MGPushableBox box)
    {
        float lowest = boxes.Min(static other => other.Transform.Position.Y);
        float y = box.Transform.Position.Y;
        box.Transform.Position = box.Transform.Position with
        {
            Y = lowest + MathF.Round((y - lowest) / pushDistance) * pushDistance,
        };
    }
}
