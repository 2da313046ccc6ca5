using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A boss's minigame. Holes open all over the field and show items, which the ship collects by flying over them. A
/// combo makes them more valuable. The score is paid out in gold at the end.
/// </summary>
public partial class WhackGame : Component
{
    public static WhackGame? Instance;

    static WhackGame() => World.OnSceneEnd(static () => Instance = null);

    /// <summary>Factor on all durations of the game. It shrinks with time, so that the game gets faster.</summary>
    public float DurationFactor = 1;
    public float MinDurationFactor = 0.4f;
    public float DurationFactorLossPerSecond = 0.0075f;
    public bool IsGameStarted;

    public List<WhackItemKind> ItemKinds = [];
    public float[] ItemChances = [];

    public string HoleTemplate = "Bosses/Common/WhackHole";
    public Transform HoleContainer = null!;
    public readonly List<WhackHole> Holes = [];
    public readonly List<WhackHole> OpenHoles = [];
    public int MaxOpenHoles = 3;

    /// <summary>Layouts of the holes. The children of each object are the places.</summary>
    public Transform[] Layouts = [];
    public readonly List<Transform> UnusedLayouts = [];
    public Transform? CurrentLayout;
    public float ArrangeSeconds = 1;
    public float[] OpenSecondsRange = [2, 3];
    public float[] OpeningIntervalRange = [3, 5];

    /// <summary>Minimum and maximum number of times that holes open before they move to another layout.</summary>
    public int[] OpeningsPerLayoutRange = [4, 7];
    public int OpeningsLeft;

    Routine? holeRoutine;

    protected override void Wake()
    {
        Instance = this;
        ItemChances = [.. ItemKinds.Select(static kind => kind.Chance)];
    }

    protected override void OnEnable() => StartGame();

    public void StartGame()
    {
        IsGameStarted = true;
        DurationFactor = 1;
        FirstTimeHint.Show("KnowsWhack", "boss_whack");
        ComboTimeBar.Progress = 0;
        DisplayScore();
        ArrangeHoles();
    }

    /// <summary>Moves the holes to a random new layout, and then opens them there.</summary>
    public void ArrangeHoles()
    {
        OpeningsLeft = GameRandom.Range(OpeningsPerLayoutRange[0], OpeningsPerLayoutRange[1] + 1);
        if (UnusedLayouts.Count == 0)
            UnusedLayouts.AddRange(Layouts);
        CurrentLayout = GameRandom.Pick(UnusedLayouts);
        UnusedLayouts.Remove(CurrentLayout);
        List<Transform> places = [.. CurrentLayout.Children];
        while (Holes.Count < places.Count)
            Holes.Add(Templates.Create(HoleTemplate, parent: HoleContainer).Get<WhackHole>()!);
        StopRoutine(holeRoutine);
        for (int i = 0; i < Holes.Count; i++)
        {
            Holes[i].GameObject.SetActive(i < places.Count);
            if (i < places.Count)
                Holes[i].GlideTo(places[i].Position, ArrangeSeconds * DurationFactor);
            else
                OpenHoles.Remove(Holes[i]);
        }
        holeRoutine = StartRoutine(OpenHolesRepeatedly());
    }

    IEnumerator OpenHolesRepeatedly()
    {
        yield return Wait.Seconds(ArrangeSeconds * DurationFactor);
        // The text of the hint would cover the holes.
        yield return Wait.Until(static () => BattleManager.Instance?.Hud is not { MessageSecondsLeft: > 0 });
        OpenSomeHoles();
        while (OpeningsLeft > 0)
        {
            yield return Wait.Seconds(OpeningIntervalRange.GetRandomFloatWithin() * DurationFactor);
            OpenSomeHoles();
        }
        // The last holes stay open for their full time before all of them move.
        yield return Wait.Until(() => OpenHoles.Count == 0);
        ArrangeHoles();
    }

    public void OpenSomeHoles()
    {
        List<WhackHole> closed = [.. Holes.Where(hole => hole.GameObject.IsActiveSelf && !OpenHoles.Contains(hole))];
        int count = Math.Min(GameRandom.Range(1, MaxOpenHoles + 1), closed.Count);
        if (count < 1)
            return;
        GameRandom.Shuffle(closed);
        foreach (WhackHole hole in closed.Take(count))
        {
            hole.Open();
            OpenHoles.Add(hole);
        }
        OpeningsLeft--;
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
        if (TheShip.Controller is { } ship)
            ship.FiringBan.IsInMinigame = false;
        if (IsGameStarted)
            EndGame();
    }

    public void EndGame()
    {
        IsGameStarted = false;
        if (Score > 0)
        {
            ExpertItemPicker.PayBattleRewards(gold: Score);
            if (BattleManager.IsPlaying)
                ShipSpeechBubble.ShowFoundReward(Sprite.Load("pickups/gold-m"), Score);
        }
        Score = 0;
        EndCombo(effectPosition: null);
        StopAllRoutines();
        // An enemy that was only announced does not appear any more.
        EnemyWarning.SetActive(false);
        OpenHoles.Clear();
    }
}
