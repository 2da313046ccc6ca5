using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A disc with guns on all sides. The side that faces the ship fires, then the disc makes a full turn and goes on to
/// the next side that still has guns.
/// </summary>
public class MGBoss_Disc : Component
{
    public MGBossController owner = null!;

    /// <summary>One shot set per side. Side i faces the ship when the disc's rotation is -90° × i.</summary>
    public List<MGBossShotSet> mainShotSets = [];

    /// <summary>Shot sets that fire while the disc turns.</summary>
    public List<MGBossShotSet> bufferShotSets = [];
    public Transform rotContainer = null!;
    public float rotDuration = 8;
    public float restDuration = 1;

    /// <summary>
    /// Whether turns take time in proportion to their angle, with <see cref="roundRotation"/> degrees in <see
    /// cref="rotDuration"/> seconds. If not, each takes <see cref="rotDuration"/>.
    /// </summary>
    public bool useRotSpeed;
    public float roundRotation = 450;

    /// <summary>Whether the disc may also turn back to the previous side.</summary>
    public bool canRev;
    public bool isRev;
    public int curRound;
    public float curRotation;
    public Tween? twn;

    bool isOver;

    public float rotSpeed => roundRotation / rotDuration;

    public MGBossShotSet GetCurrentShotSet() => mainShotSets[curRound];

    public void PlayShotSet()
    {
        if (isOver || owner.isPlayingDieAnim)
            return;
        owner.animEvent?.OnShotSwitchTo();
        GetCurrentShotSet().Play(OnCompletePlayShotSet);
    }

    public void OnCompletePlayShotSet()
    {
        if (!isOver)
            StartRoutine(GoToNextRound());
    }

    IEnumerator GoToNextRound()
    {
        yield return null;
        if (twn is { IsPlaying: true })
            yield break;
        yield return Wait.Seconds(restDuration);
        while (owner.trick is { } trick && (trick.IsAttacking || trick.TryStart()))
            yield return null;
        Turn();
    }

    void Turn()
    {
        owner.animEvent?.OnSetRotSpeedMult(0);
        isRev = canRev && Rng.Value > 0.5f;
        curRound = GetNextAlive(isRev);
        twn?.Kill();
        float from = rotContainer.LocalRotation;
        float angle = Angles.Delta(from, -90 * curRound);
        if (MathF.Round(angle) == 180 && Rng.Value < 0.5f)
            angle = -180;
        angle += angle > 0 ? 360 : -360;
        curRotation = from + angle;
        float duration = useRotSpeed ? MathF.Abs(angle) / rotSpeed : rotDuration;
        twn = rotContainer
            .TweenLocalRotation(curRotation, duration, shortest: false)
            .Ease(Ease.InOutQuad)
            .OnComplete(OnCompleteRotation);
        FireBuffers();
    }

    /// <summary>Returns the next side that still has guns; the current one if no other has any.</summary>
    public int GetNextAlive(bool isRev)
    {
        int sides = mainShotSets.Count;
        for (int i = 1; i < sides; i++)
        {
            int step = isRev ? sides - i : i;
            int side = (curRound + step) % sides;
            if (mainShotSets[side].GetFirstAlive() >= 0)
                return side;
        }
        return curRound;
    }

    public void FireBuffers() => bufferShotSets.ForEach(static set => set.Play(null));

    public void OnCompleteRotation()
    {
        if (!isOver)
            StartRoutine(RestThenFire());
    }

    IEnumerator RestThenFire()
    {
        yield return Wait.Seconds(0.1f);
        owner.animEvent?.OnSetRotSpeedMult(1);
        yield return Wait.Seconds(restDuration);
        PlayShotSet();
    }

    public void Die()
    {
        isOver = true;
        StopAllRoutines();
        owner.animEvent?.OnSetRotSpeedMult(1);
        twn?.Kill();
        twn = rotContainer
            .TweenLocalRotation(0, 0.5f)
            .Ease(Ease.InOutQuad)
            .OnComplete(() => GameObject.SetActive(false));
    }
}

/// <summary>Keeps some sides silent until another side has lost its guns.</summary>
public class MGBoss_Disc_P0 : Component
{
    public MGBossShotSet pairedSet = null!;
    public MGBossShotSet[] skips = [];

    protected override void Start() => pairedSet.modules.ForEach(module => module?.invokeOnDes.Add(OnSetDie));

    public void OnSetDie()
    {
        if (pairedSet.GetFirstAlive() < 0)
            Array.ForEach(skips, static set => set.discSkip = false);
    }
}

/// <summary>
/// Gives the ship an electric bomb when the disc is destroyed. The ship also fires lightning for as long as it carries
/// that bomb.
/// </summary>
public class MGBoss_Disc_Die : Component
{
    public LineBeamAnimator[] lbas = [];
    public float showTime = 1.3f;

    public void Play()
    {
        if (TheShip.Controller is not { } ship)
            return;
        foreach (LineBeamAnimator beam in lbas)
        {
            beam.endObj = ship.Transform;
            beam.GameObject.SetActive(true);
        }
        if (GameManager.Instance.canShowInGameItem)
        {
            ItemManager.typeActiveBomb = (int)BombType.Electro;
            ItemManager.activeBoom = true;
        }
        ship.bombType = BombType.Electro;
        Invoke(() => Array.ForEach(lbas, static beam => beam.GameObject.SetActive(false)), showTime);
    }
}
