using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A boss's minigame. Holes open all over the field and show items, which the ship collects by flying over them. A
/// combo makes them more valuable. The score is paid out in gold at the end.
/// </summary>
public partial class MGWhackThemAll : Component
{
    public static MGWhackThemAll? instance;

    static MGWhackThemAll() => World.OnSceneEnd(static () => instance = null);

    /// <summary>Factor on all durations of the game. It shrinks with time, so that the game gets faster.</summary>
    public float durMult = 1;
    public float minDurMult = 0.4f;
    public float durMultDecSpd = 0.0075f;
    public bool isGameStarted;

    public List<MGWTA_HoleItemData> itemData = [];
    public float[] itemChance = [];

    public string holeTemplate = "Bosses/Common/WhackHole";
    public Transform holeContainer = null!;
    public readonly List<MGWTA_Hole> holes = [];
    public readonly List<MGWTA_Hole> openedHoles = [];
    public int maxOpenHoles = 3;

    /// <summary>Layouts of the holes. The children of each object are the places.</summary>
    public Transform[] spawnSets = [];
    public readonly List<Transform> availSpawnSets = [];
    public Transform? currentSpawnSet;
    public float holeArrangeDur = 1;
    public float[] holeKeepOpenDur = [2, 3];
    public float[] holeLoopGap = [3, 5];

    /// <summary>Minimum and maximum number of times that holes open before they move to another layout.</summary>
    public int[] holeLoopsPerSet = [4, 7];
    public int curHoleLoopsPerSet;

    Routine? corHoleLoop;

    protected override void Wake()
    {
        instance = this;
        itemChance = [.. itemData.Select(static data => data.chance)];
    }

    protected override void OnEnable() => StartGame();

    public void StartGame()
    {
        isGameStarted = true;
        durMult = 1;
        FirstTimeHint.Show("KnowsWhack", "boss_whack");
        SwitchPhase(0);
    }

    public void SwitchPhase(int phaseIndex)
    {
        progComboDecay.progress = 0;
        DisplayScore();
        if (phaseIndex == 0)
            Phase1_SpawnHoles();
    }

    public void Phase1_SpawnHoles()
    {
        curHoleLoopsPerSet = Rng.Range(holeLoopsPerSet[0], holeLoopsPerSet[1] + 1);
        if (availSpawnSets.Count == 0)
            availSpawnSets.AddRange(spawnSets);
        currentSpawnSet = Rng.Pick(availSpawnSets);
        availSpawnSets.Remove(currentSpawnSet);
        List<Transform> places = [.. currentSpawnSet.Children];
        while (holes.Count < places.Count)
            holes.Add(Templates.Create(holeTemplate, parent: holeContainer).Get<MGWTA_Hole>()!);
        StopRoutine(corHoleLoop);
        for (int i = 0; i < holes.Count; i++)
        {
            holes[i].GameObject.SetActive(i < places.Count);
            if (i < places.Count)
                holes[i].GlideTo(places[i].Position, holeArrangeDur * durMult);
            else
                openedHoles.Remove(holes[i]);
        }
        corHoleLoop = StartRoutine(Phase1_HoleLoop());
    }

    IEnumerator Phase1_HoleLoop()
    {
        yield return Wait.Seconds(holeArrangeDur * durMult);
        // The text of the hint would cover the holes.
        yield return Wait.Until(static () => GameManager.Instance?.hud is not { DialogTimeLeft: > 0 });
        while (true)
        {
            Phase1_OpenHoles();
            // The last holes stay open for their full time before all of them move.
            if (curHoleLoopsPerSet <= 0)
                yield return Wait.Until(() => openedHoles.Count == 0);
            else
                yield return Wait.Seconds(holeLoopGap.GetRandomWithin() * durMult);
            if (curHoleLoopsPerSet <= 0)
            {
                Phase1_SpawnHoles();
                yield break;
            }
        }
    }

    public void Phase1_OpenHoles()
    {
        List<MGWTA_Hole> closed = [.. holes.Where(hole => hole.GameObject.ActiveSelf && !openedHoles.Contains(hole))];
        int count = Math.Min(Rng.Range(1, maxOpenHoles + 1), closed.Count);
        if (count < 1)
            return;
        Rng.Shuffle(closed);
        foreach (MGWTA_Hole hole in closed.Take(count))
        {
            hole.Open();
            openedHoles.Add(hole);
        }
        curHoleLoopsPerSet--;
    }

    protected override void Update()
    {
        if (!isGameStarted)
            return;
        UpdateComboTimer();
        durMult = Math.Clamp(durMult - durMultDecSpd * Time.Delta, minDurMult, 1);
    }

    protected override void OnDisable()
    {
        if (TheShip.Controller is { } ship)
            ship.isOnShotBanMiniGame = false;
        if (isGameStarted)
            EndGame();
    }

    public void EndGame()
    {
        isGameStarted = false;
        if (score > 0)
        {
            ItemManager.AddToInventory([(0, score)]);
            if (GameManager.isPlaying)
                UIShipTalk.ShowTalk(Sprite.Load("pickups/gold-m"), score);
        }
        score = 0;
        CancelCombo(null);
        StopAllRoutines();
        // An enemy that was only announced does not appear any more.
        psWarnEnemy.SetActive(false);
        openedHoles.Clear();
    }
}
