using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Counts the sweets collected in a battle of the event. Now and then somebody demands some of them, and sends an enemy
/// if the player refuses.
/// </summary>
public sealed class TrickOrTreat : Component
{
    const int Chance = 25;
    const int FirstWave = 3;
    const int SecondsToAnswer = 5;
    const float DemandDelay = 5;
    const float FirstSecondLength = 1.5f;

    static TrickOrTreat? current;

    public static TrickOrTreat? Instance => current.IsAlive() ? current : null;

    public GameObject trickOrTreat = null!;
    public Text txtTotalCandy = null!;
    public Text txtNum = null!;
    public Text txtNeedCandy = null!;
    public Transform candy = null!;

    int numCandyNeed;
    Routine? countdown;

    static UIGameplay Screen => UIGameplay.instance!;

    protected override void Wake()
    {
        current = this;
        trickOrTreat.SetActive(false);
    }

    protected override void Start() => Count();

    /// <summary>Updates the number of sweets, with a short animation.</summary>
    public void Count()
    {
        txtTotalCandy.Value = AmountText(Screen.totalCandy);
        candy.LocalScale = Vector2.One;
        candy.PunchScale(new Vector2(0.3f), 0.3f, 3);
    }

    static string AmountText(int sweets) => "x" + sweets.ToString(CultureInfo.InvariantCulture);

    /// <summary>May schedule a demand for the middle of the wave.</summary>
    public void ScheduleDemand(int wave)
    {
        if (wave >= FirstWave && Rng.Range(0, 100) < Chance)
            Invoke(ShowTrickOrTreat, DemandDelay);
    }

    /// <summary>Demands some of the player's sweets, if there are any.</summary>
    public void ShowTrickOrTreat()
    {
        if (GameManager.state != GameManager.State.Playing || Screen.totalCandy == 0 || trickOrTreat.ActiveSelf)
            return;
        numCandyNeed = Math.Max(1, Rng.Range(Screen.totalCandy / 3, Screen.totalCandy + 1));
        txtNeedCandy.Value = AmountText(numCandyNeed);
        trickOrTreat.SetActive(true);
        SoundManager.Instance.PlaySoundFx(Sounds.SOUND_DANGER);
        countdown = StartRoutine(CountDown());
    }

    IEnumerator CountDown()
    {
        for (int left = SecondsToAnswer; left > 0; left--)
        {
            txtNum.Value = left.ToString(CultureInfo.InvariantCulture);
            SoundManager.Instance.PlaySoundFx("count");
            yield return Wait.Seconds(left == SecondsToAnswer ? FirstSecondLength : 1);
        }
        ClickTrick();
    }

    public void ClickTreat()
    {
        SoundManager.Instance.PlaySoundFx(Sounds.SOUND_COIN);
        Screen.UpdateTotalEventCoin(-numCandyNeed);
        Leave();
    }

    public void ClickTrick()
    {
        SoundManager.Instance.PlaySoundFx("click");
        Leave();
        if (GameManager.state != GameManager.State.Playing)
            return;
        float health = EventLevels.EnemyHealthOf(GameManager.levelScene, LevelManager.Instance.countWave);
        SpecialEnemy.Find("mouth")!.Spawn(null, health);
    }

    void Leave()
    {
        StopRoutine(countdown);
        trickOrTreat.SetActive(false);
    }

    /// <summary>Withdraws the demand when the battle is over.</summary>
    protected override void Update()
    {
        // A captured mouse has no cursor to press a button with, so any press gives the sweets.
        if (trickOrTreat.ActiveSelf && Input.CapturesPointer && Input.PointerDown)
            ClickTreat();
        if (trickOrTreat.ActiveSelf && GameManager.state != GameManager.State.Playing)
            Leave();
    }
}

public partial class UIGameplay
{
    /// <summary>Sweets collected in this battle. Four of them are worth a coin.</summary>
    public int totalCandy { get; private set; }

    public void UpdateTotalEventCoin(int coin)
    {
        totalCandy += coin;
        TrickOrTreat.Instance?.Count();
    }
}
