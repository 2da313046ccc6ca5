using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The sweets that fall in a battle of the event, counted where they fly to. Now and then somebody wants some of them,
/// and sends a mouth if he gets none.
/// </summary>
public sealed class TrickOrTreat : Component
{
    const int Chance = 25, FirstWave = 3, Seconds = 5;
    const float IntoWave = 5, FirstSecond = 1.5f;

    static TrickOrTreat? live;

    public static TrickOrTreat? Instance => live.IsAlive() ? live : null;

    public GameObject trickOrTreat = null!;
    public Text txtTotalCandy = null!, txtNum = null!, txtNeedCandy = null!;
    public Transform candy = null!;

    int numCandyNeed;
    Routine? countdown;

    static UIGameplay Screen => UIGameplay.instance!;

    protected override void Wake()
    {
        live = this;
        trickOrTreat.SetActive(false);
    }

    protected override void Start() => Count();

    /// <summary>More sweets than before: they hop.</summary>
    public void Count()
    {
        txtTotalCandy.Value = Number(Screen.totalCandy);
        candy.LocalScale = Vector2.One;
        candy.PunchScale(new Vector2(0.3f), 0.3f, 3);
    }

    static string Number(int sweets) => "x" + sweets.ToString(CultureInfo.InvariantCulture);

    /// <summary>Somebody may come in the middle of that wave.</summary>
    public void Expect(int wave)
    {
        if (wave >= FirstWave && Rng.Range(0, 100) < Chance)
            Invoke(ShowTrickOrTreat, IntoWave);
    }

    /// <summary>Nobody asks who has nothing.</summary>
    public void ShowTrickOrTreat()
    {
        if (GameManager.state != GameManager.State.Playing || Screen.totalCandy == 0 || trickOrTreat.ActiveSelf)
            return;
        numCandyNeed = Math.Max(1, Rng.Range(Screen.totalCandy / 3, Screen.totalCandy + 1));
        txtNeedCandy.Value = Number(numCandyNeed);
        trickOrTreat.SetActive(true);
        SoundManager.Instance.PlaySoundFx(GAMESTATE.SOUND_DANGER);
        countdown = StartRoutine(CountDown());
    }

    IEnumerator CountDown()
    {
        for (int left = Seconds; left > 0; left--)
        {
            txtNum.Value = left.ToString(CultureInfo.InvariantCulture);
            SoundManager.Instance.PlaySoundFx("count");
            yield return Wait.Seconds(left == Seconds ? FirstSecond : 1);
        }
        ClickTrick();
    }

    public void ClickTreat()
    {
        SoundManager.Instance.PlaySoundFx(GAMESTATE.SOUND_COIN);
        Screen.UpdateTotalEventCoin(-numCandyNeed);
        Leave();
    }

    public void ClickTrick()
    {
        SoundManager.Instance.PlaySoundFx("click");
        Leave();
        if (GameManager.state == GameManager.State.Playing)
            WaveGuest.Find("mouth")!.Come(null, EventLevels.Strength(GameManager.levelScene, LevelManager.Instance.countWave));
    }

    void Leave()
    {
        StopRoutine(countdown);
        trickOrTreat.SetActive(false);
    }

    /// <summary>Who is lost or has won owes nothing.</summary>
    protected override void Update()
    {
        // A caught mouse has no arrow to aim with, and who presses wants peace.
        if (trickOrTreat.ActiveSelf && Input.CatchesPointer && Input.PointerDown)
            ClickTreat();
        if (trickOrTreat.ActiveSelf && GameManager.state != GameManager.State.Playing)
            Leave();
    }
}

public partial class UIGameplay
{
    /// <summary>Four of them make a coin.</summary>
    public int totalCandy { get; private set; }

    public void UpdateTotalEventCoin(int coin)
    {
        totalCandy += coin;
        TrickOrTreat.Instance?.Count();
    }
}
