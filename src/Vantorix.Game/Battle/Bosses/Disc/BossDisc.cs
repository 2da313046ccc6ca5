using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A disc with guns on all four sides. The side that faces the ship fires, then the disc makes a full turn and goes on
/// to the next side that still has guns.
/// </summary>
public class BossDisc : Component
{
    const float DegreesBetweenSides = 90;

    public BossController Boss = null!;

    /// <summary>
    /// The attacks of each side. Side 0 faces the ship when the disc is not rotated, side 1 when its rotation is -90
    /// degrees, and so on.
    /// </summary>
    public List<BossAttackSet> AttackSetsBySide = [];

    /// <summary>Attack sets that are played while the disc turns.</summary>
    public List<BossAttackSet> TurnAttackSets = [];
    public Transform TurningPart = null!;
    public float TurnSeconds = 8;
    public float RestSeconds = 1;

    /// <summary>Whether the disc may also turn back to the previous side.</summary>
    public bool CanTurnBack;

    Tween? turn;
    bool isOver;

    /// <summary>The side that faces the ship, or that the disc is turning there.</summary>
    public int CurrentSide { get; private set; }

    /// <summary>Stops the turn while the boss is stunned.</summary>
    protected override void Update()
    {
        if (!isOver)
            turn?.SpeedFactor = Boss.Stun.IsActive ? 0 : 1;
    }

    public BossAttackSet GetCurrentAttackSet() => AttackSetsBySide[CurrentSide];

    public void FireCurrentSide()
    {
        if (isOver || Boss.IsPlayingDeathAnimation)
            return;
        GetCurrentAttackSet().Play(OnSideFinished);
    }

    /// <summary>Called when the attack of the current side is over.</summary>
    public void OnSideFinished()
    {
        if (!isOver)
            StartRoutine(RestThenTurn());
    }

    IEnumerator RestThenTurn()
    {
        yield return null;
        // If the end of an attack is reported late, the disc may already be turning.
        if (turn is { IsPlaying: true })
            yield break;
        yield return Wait.Seconds(RestSeconds);
        // The boss's trick comes before the turn if it is due.
        while (Boss.Trick is { } trick && (trick.ReplacesAttacks || trick.TryStart()))
            yield return null;
        TurnToNextSide();
    }

    void TurnToNextSide()
    {
        // Until the disc has turned, the boss itself does not.
        Boss.Turner?.SpeedFactor = 0;
        bool isTurningBack = CanTurnBack && GameRandom.Fraction > 0.5f;
        CurrentSide = GetNextSideWithGuns(isTurningBack);
        turn?.Stop();
        float from = TurningPart.LocalRotation;
        float angle = Angles.GetShortestTurn(from, -DegreesBetweenSides * CurrentSide);
        // The opposite side is equally far in both directions.
        if (MathF.Round(angle) == 180 && GameRandom.Fraction < 0.5f)
            angle = -180;
        float fullTurn = angle > 0 ? 360 : -360;
        turn = TurningPart
            .TweenLocalRotation(from + (angle + fullTurn), TurnSeconds, shortest: false)
            .Ease(Ease.InOutQuad)
            .OnComplete(OnTurned);
        TurnAttackSets.ForEach(static set => set.Play(null));
    }

    /// <summary>Returns the next side that still has guns; the current one if no other has any.</summary>
    public int GetNextSideWithGuns(bool isTurningBack)
    {
        int sideCount = AttackSetsBySide.Count;
        for (int distance = 1; distance < sideCount; distance++)
        {
            int stepsForward = isTurningBack ? sideCount - distance : distance;
            int side = (CurrentSide + stepsForward) % sideCount;
            if (AttackSetsBySide[side].FindFirstLivingPart() >= 0)
                return side;
        }
        return CurrentSide;
    }

    void OnTurned()
    {
        if (!isOver)
            StartRoutine(RestThenFire());
    }

    IEnumerator RestThenFire()
    {
        yield return Wait.Seconds(0.1f);
        Boss.Turner?.SpeedFactor = 1;
        yield return Wait.Seconds(RestSeconds);
        FireCurrentSide();
    }

    public void Die()
    {
        isOver = true;
        StopAllRoutines();
        Boss.Turner?.SpeedFactor = 1;
        turn?.Stop();
        turn = TurningPart
            .TweenLocalRotation(0, 0.5f)
            .Ease(Ease.InOutQuad)
            .OnComplete(() => GameObject.SetActive(false));
    }
}
