using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A disc with guns on all sides. The side that faces the ship fires, then the disc makes a full turn and goes on to
/// the next side that still has guns.
/// </summary>
public class BossDisc : Component
{
    public BossController Boss = null!;

    /// <summary>One attack set per side. Side i faces the ship when the disc's rotation is -90° × i.</summary>
    public List<BossAttackSet> AttackSetsBySide = [];

    /// <summary>Attack sets that are played while the disc turns.</summary>
    public List<BossAttackSet> TurnAttackSets = [];
    public Transform TurningPart = null!;
    public float TurnSeconds = 8;
    public float RestSeconds = 1;

    /// <summary>Whether the disc may also turn back to the previous side.</summary>
    public bool CanTurnBack;
    public bool IsTurningBack;
    public int CurrentSide;
    public float TargetRotation;
    public Tween? TurnTween;

    bool isOver;

    /// <summary>Stops the turn while the boss is stunned.</summary>
    protected override void Update()
    {
        if (!isOver)
            TurnTween?.SpeedFactor = Boss.Stun.IsActive ? 0 : 1;
    }

    public BossAttackSet GetCurrentAttackSet() => AttackSetsBySide[CurrentSide];

    public void FireCurrentSide()
    {
        if (isOver || Boss.IsPlayingDeathAnimation)
            return;
        GetCurrentAttackSet().Play(OnSideFinished);
    }

    public void OnSideFinished()
    {
        if (!isOver)
            StartRoutine(RestThenTurn());
    }

    IEnumerator RestThenTurn()
    {
        yield return null;
        if (TurnTween is { IsPlaying: true })
            yield break;
        yield return Wait.Seconds(RestSeconds);
        while (Boss.Trick is { } trick && (trick.IsAttacking || trick.TryStart()))
            yield return null;
        TurnToNextSide();
    }

    void TurnToNextSide()
    {
        // Until the disc has turned, the boss itself does not.
        Boss.Turner?.SpeedFactor = 0;
        IsTurningBack = CanTurnBack && GameRandom.Fraction > 0.5f;
        CurrentSide = GetNextSideWithGuns(IsTurningBack);
        TurnTween?.Stop();
        float from = TurningPart.LocalRotation;
        float angle = Angles.GetShortestTurn(from, -90 * CurrentSide);
        // The opposite side is equally far in both directions.
        if (MathF.Round(angle) == 180 && GameRandom.Fraction < 0.5f)
            angle = -180;
        float fullTurn = angle > 0 ? 360 : -360;
        TargetRotation = from + (angle + fullTurn);
        TurnTween = TurningPart
            .TweenLocalRotation(TargetRotation, TurnSeconds, shortest: false)
            .Ease(Ease.InOutQuad)
            .OnComplete(OnTurned);
        PlayTurnAttacks();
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

    public void PlayTurnAttacks() => TurnAttackSets.ForEach(static set => set.Play(null));

    public void OnTurned()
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
        TurnTween?.Stop();
        TurnTween = TurningPart
            .TweenLocalRotation(0, 0.5f)
            .Ease(Ease.InOutQuad)
            .OnComplete(() => GameObject.SetActive(false));
    }
}

/// <summary>Keeps some sides silent until another side has lost its guns.</summary>
public class DiscSideUnlock : Component
{
    public BossAttackSet BlockingSide = null!;
    public BossAttackSet[] BlockedSides = [];

    protected override void Start() =>
        BlockingSide.PartsByState.ForEach(part => part?.Died.Add(UnlockIfBlockerLostGuns));

    public void UnlockIfBlockerLostGuns()
    {
        if (BlockingSide.FindFirstLivingPart() < 0)
            Array.ForEach(BlockedSides, static set => set.IsSkipped = false);
    }
}

/// <summary>
/// Gives the ship an electric bomb when the disc is destroyed. The ship also fires lightning for as long as it carries
/// that bomb.
/// </summary>
public class DiscBombGift : Component
{
    public LineBeamAnimator[] Beams = [];
    public float BeamSeconds = 1.3f;

    public void Play()
    {
        if (TheShip.Controller is not { } ship)
            return;
        foreach (LineBeamAnimator beam in Beams)
        {
            beam.EndAnchor = ship.Transform;
            beam.GameObject.SetActive(true);
        }
        if (BattleManager.Instance.Mode.CanTakeItems)
        {
            ActiveBoosters.BombType = (int)BombType.Electro;
            SessionRunner.HasUnusedBomb = true;
        }
        ship.BombType = BombType.Electro;
        CallLater(() => Array.ForEach(Beams, static beam => beam.GameObject.SetActive(false)), BeamSeconds);
    }
}
