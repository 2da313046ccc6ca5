using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A boss's minigame. Holes open all over the field and show items, which the ship collects by flying over them. A
/// combo makes them more valuable. The score is paid out in gold at the end.
/// </summary>
public partial class WhackGame : Component
{
    const float MinDurationFactor = 0.4f;
    const float DurationFactorLossPerSecond = 0.0075f;

    /// <summary>Seconds in which the holes move to another layout.</summary>
    const float ArrangeSeconds = 1;

    public static WhackGame? Instance;

    static WhackGame() => World.OnSceneEnd(static () => Instance = null);

    // Settings of the template.

    /// <summary>What the holes can contain.</summary>
    public List<HoleContent> HoleContents = [];
    public string HoleTemplate = "Bosses/Common/WhackHole";
    public Transform HoleContainer = null!;
    public int MaxOpenHoles = 3;

    /// <summary>Layouts of the holes. The children of each object are the places.</summary>
    public Transform[] Layouts = [];
    public float[] OpenSecondsRange = [2, 3];
    public float[] OpeningIntervalRange = [3, 5];

    /// <summary>Minimum and maximum number of times that holes open before they move to another layout.</summary>
    public int[] OpeningsPerLayoutRange = [4, 7];

    // The state of the game.

    public readonly List<WhackHole> OpenHoles = [];
    readonly List<WhackHole> holes = [];

    /// <summary>The layouts that come before any is repeated.</summary>
    readonly List<Transform> unusedLayouts = [];
    int openingsLeft;
    Routine? holeRoutine;

    public bool IsGameStarted { get; private set; }

    /// <summary>Factor on all durations of the game. It shrinks with time, so that the game gets faster.</summary>
    public float DurationFactor { get; private set; } = 1;

    protected override void Wake() => Instance = this;

    protected override void OnEnable()
    {
        IsGameStarted = true;
        DurationFactor = 1;
        FirstTimeHint.Show("KnowsWhack", "boss_hint_whack");
        ComboTimeBar.Progress = 0;
        DisplayScore();
        ArrangeHoles();
    }

    /// <summary>Moves the holes to a random new layout, and then opens them there.</summary>
    void ArrangeHoles()
    {
        openingsLeft = GameRandom.Range(OpeningsPerLayoutRange[0], OpeningsPerLayoutRange[1] + 1);
        if (unusedLayouts.Count == 0)
            unusedLayouts.AddRange(Layouts);
        Transform layout = GameRandom.Pick(unusedLayouts);
        unusedLayouts.Remove(layout);
        List<Transform> places = [.. layout.Children];
        while (holes.Count < places.Count)
            holes.Add(Templates.Create(HoleTemplate, parent: HoleContainer).Get<WhackHole>()!);
        StopRoutine(holeRoutine);
        for (int i = 0; i < holes.Count; i++)
        {
            holes[i].GameObject.SetActive(i < places.Count);
            if (i < places.Count)
                holes[i].GlideTo(places[i].Position, ArrangeSeconds * DurationFactor);
            else
                OpenHoles.Remove(holes[i]);
        }
        holeRoutine = StartRoutine(OpenHolesRepeatedly());
    }

    IEnumerator OpenHolesRepeatedly()
    {
        yield return Wait.Seconds(ArrangeSeconds * DurationFactor);
        // The text of the hint would cover the holes.
        yield return Wait.Until(static () => BattleManager.Instance?.Hud is not { MessageSecondsLeft: > 0 });
        OpenSomeHoles();
        while (openingsLeft > 0)
        {
            yield return Wait.Seconds(OpeningIntervalRange.GetRandomFloatWithin() * DurationFactor);
            OpenSomeHoles();
        }
        // The last holes stay open for their full time before all of them move.
        yield return Wait.Until(() => OpenHoles.Count == 0);
        ArrangeHoles();
    }

    void OpenSomeHoles()
    {
        List<WhackHole> closed = [.. holes.Where(hole => hole.GameObject.IsActiveSelf && !OpenHoles.Contains(hole))];
        int count = Math.Min(GameRandom.Range(1, MaxOpenHoles + 1), closed.Count);
        if (count < 1)
            return;
        GameRandom.Shuffle(closed);
        float[] chances = [.. HoleContents.Select(static content => content.Chance)];
        foreach (WhackHole hole in closed.Take(count))
        {
            HoleContent content = HoleContents[RandomChoice.PickWeightedIndex(chances)];
            hole.Open(content, OpenSecondsRange.GetRandomFloatWithin() * DurationFactor);
            OpenHoles.Add(hole);
        }
        openingsLeft--;
    }

    protected override void Update()
    {
        if (!IsGameStarted)
            return;
        UpdateComboTimer();
        DurationFactor = Math.Clamp(DurationFactor - DurationFactorLossPerSecond * Time.Delta, MinDurationFactor, 1);
    }

    protected override void OnDisable()
    {
        if (IsGameStarted)
            EndGame();
    }

    public void EndGame()
    {
        IsGameStarted = false;
        if (Score > 0)
        {
            BossGameRewards.Pay(gold: Score);
            if (BattleManager.IsPlaying)
                ShipSpeechBubble.ShowFoundReward(Sprite.Load("pickups/gold-medium"), Score);
        }
        Score = 0;
        EndCombo(effectPosition: null);
        StopAllRoutines();
        // An enemy that was only announced does not appear any more.
        EnemyWarning.SetActive(false);
        OpenHoles.Clear();
    }
}
