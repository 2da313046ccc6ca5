using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Holes open all over the field and show things to take by flying over them. Takes in a row are worth more and more; all of it is
/// paid in gold at the end.
/// </summary>
public partial class MGWhackThemAll : Component
{
    public static MGWhackThemAll? instance;

    static MGWhackThemAll() => World.OnSceneEnd(static () => instance = null);

    /// <summary>Shrinks while the game goes on: all its times are multiplied by it.</summary>
    public float durMult = 1, minDurMult = 0.4f, durMultDecSpd = 0.0075f;
    public bool isGameStarted;

    public List<MGWTA_HoleItemData> itemData = [];
    public float[] itemChance = [];

    public string holeTemplate = "Bosses/Common/WhackHole";
    public Transform holeContainer = null!;
    public readonly List<MGWTA_Hole> holes = [], openedHoles = [];
    public int maxOpenHoles = 3;

    /// <summary>Layouts: the children of each are the places of its holes.</summary>
    public Transform[] spawnSets = [];
    public readonly List<Transform> availSpawnSets = [];
    public Transform? currentSpawnSet;
    public float holeArrangeDur = 1;
    public float[] holeKeepOpenDur = [2, 3], holeLoopGap = [3, 5];

    /// <summary>How often holes open before they move to another layout.</summary>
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
        (isGameStarted, durMult) = (true, 1);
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
        // The words lie over the holes.
        yield return Wait.Until(static () => GameManager.Instance?.hud is not { StillSpeaks: > 0 });
        while (true)
        {
            Phase1_OpenHoles();
            // The last ones have their time before all move on.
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
        CountCombo();
        durMult = Math.Clamp(durMult - durMultDecSpd * Time.Delta, minDurMult, 1);
    }

    protected override void OnDisable()
    {
        if (TheShip.Controls is { } ship)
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
        // Who was announced does not come any more.
        psWarnEnemy.SetActive(false);
        openedHoles.Clear();
    }
}
