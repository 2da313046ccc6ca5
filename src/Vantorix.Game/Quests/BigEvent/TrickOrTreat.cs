using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Counts the sweets collected in a battle of the event. Now and then somebody demands some of them, and sends an enemy
/// if the player refuses.
/// </summary>
public sealed class TrickOrTreat : Component
{
    const int DemandChancePercent = 25;
    const int FirstDemandWave = 3;
    const int SecondsToAnswer = 5;
    const float SecondsBeforeDemand = 5;

    /// <summary>How long the countdown shows its first number. All others stay for a second.</summary>
    const float FirstSecondLength = 1.5f;

    static TrickOrTreat? current;

    public static TrickOrTreat? Instance => current.Exists() ? current : null;

    public GameObject DemandPanel = null!;
    public Text CollectedSweetsText = null!;
    public Text SecondsLeftText = null!;
    public Text DemandedSweetsText = null!;
    public Transform SweetsIcon = null!;

    int demandedSweets;
    Routine? countdown;

    /// <summary>Sweets collected in this battle. Four of them are worth a coin.</summary>
    public int CollectedSweets { get; private set; }

    protected override void Wake()
    {
        current = this;
        DemandPanel.SetActive(false);
    }

    protected override void Start() => ShowCollectedSweets();

    public void AddSweets(int amount)
    {
        CollectedSweets += amount;
        ShowCollectedSweets();
    }

    /// <summary>Updates the number of sweets, with a short animation.</summary>
    void ShowCollectedSweets()
    {
        CollectedSweetsText.Value = FormatAmount(CollectedSweets);
        SweetsIcon.LocalScale = Vector2.One;
        SweetsIcon.BounceScale(new Vector2(0.3f), 0.3f, 3);
    }

    static string FormatAmount(int sweets) => "x" + sweets.ToString(CultureInfo.InvariantCulture);

    /// <summary>May schedule a demand for the middle of the wave.</summary>
    public void RollDemand(int wave)
    {
        if (wave >= FirstDemandWave && GameRandom.Range(0, 100) < DemandChancePercent)
            CallLater(DemandSweets, SecondsBeforeDemand);
    }

    /// <summary>Demands some of the player's sweets, if there are any.</summary>
    public void DemandSweets()
    {
        if (BattleManager.State != BattleState.Playing || DemandPanel.IsActiveSelf)
            return;
        int sweets = CollectedSweets;
        if (sweets == 0)
            return;
        // Between a third of them and all.
        demandedSweets = Math.Max(1, GameRandom.Range(sweets / 3, sweets + 1));
        DemandedSweetsText.Value = FormatAmount(demandedSweets);
        DemandPanel.SetActive(true);
        SoundManager.Instance.PlayEffect(Sounds.Danger);
        countdown = StartRoutine(CountDown());
    }

    IEnumerator CountDown()
    {
        for (int left = SecondsToAnswer; left > 0; left--)
        {
            SecondsLeftText.Value = left.ToString(CultureInfo.InvariantCulture);
            SoundManager.Instance.PlayEffect("count");
            yield return Wait.Seconds(left == SecondsToAnswer ? FirstSecondLength : 1);
        }
        RefuseDemand();
    }

    public void GiveSweets()
    {
        SoundManager.Instance.PlayEffect(Sounds.Coin);
        AddSweets(-demandedSweets);
        EndDemand();
    }

    /// <summary>Sends an enemy in return, a big mouth that spits out other enemies.</summary>
    public void RefuseDemand()
    {
        SoundManager.Instance.PlayEffect("click");
        EndDemand();
        if (BattleManager.State != BattleState.Playing)
            return;
        float health = EventLevels.GetEnemyHealth(CurrentBattle.Level, LevelManager.Instance.WaveNumber);
        SpecialEnemy.Find("mouth")!.Spawn(null, health);
    }

    void EndDemand()
    {
        StopRoutine(countdown);
        DemandPanel.SetActive(false);
    }

    protected override void Update()
    {
        if (!DemandPanel.IsActiveSelf)
            return;
        // A captured mouse has no cursor to press a button with, so any press gives the sweets.
        if (Input.CapturesPointer && Input.WasPointerPressed)
            GiveSweets();
        else if (BattleManager.State != BattleState.Playing)
            EndDemand();
    }
}
