using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Flies the ship into the battle and out of it. The battle manager's countMove sets the phase.</summary>
public partial class PlayerController
{
    /// <summary>
    /// World units: how far below its place the ship starts, how far it pulls back before leaving, and the height at
    /// which it has left the screen.
    /// </summary>
    const float FlyInOffset = 5;
    const float PullBackDistance = 1;
    const float ExitHeight = 15;

    public Vector2 localStartPos;
    public float flyInTime = 0.5f;

    /// <summary>Set when the ship has flown in. The tutorial battle waits for it.</summary>
    public bool enableTouchTutorial;
    public bool isPlayingOutro;

    bool isLeaving;

    void PrepareFlyIn()
    {
        localStartPos = Transform.LocalPosition;
        Transform.LocalPosition = localStartPos - new Vector2(0, FlyInOffset);
        Invoke(nameof(FlyIn), 1);
    }

    public void FlyIn() =>
        Transform
            .TweenLocalY(localStartPos.Y, flyInTime)
            .OnComplete(() =>
            {
                GameManager.Instance.countMove = ShipPhase.InPlay;
                currentMGShipSkin?.ActivateLasers(true);
                enableTouchTutorial = true;
            });

    void UpdatePhase()
    {
        GameManager battle = GameManager.Instance;
        if (battle.countMove == ShipPhase.NotStarted)
            battle.countMove = ShipPhase.InPlay;
        if (battle.countMove == ShipPhase.Outro && !isPlayingOutro)
        {
            isPlayingOutro = true;
            if (currentMGShipSkin.IsAlive() && currentMGShipSkin.PlayOutro())
                StartRoutine(CorDelayOutro(currentMGShipSkin.outroDelay));
            else
                PullBackAndLeave();
        }
        if (battle.countMove == ShipPhase.Leaving && !isLeaving)
        {
            isLeaving = true;
            PlayDepartureBoost();
            Transform
                .TweenLocalY(ExitHeight, 1)
                .Ease(Ease.InCubic)
                .OnComplete(static () => GameManager.Instance.countMove = ShipPhase.Gone);
        }
    }

    /// <summary>Plays the boost with which the ship leaves, and speeds up the stars.</summary>
    void PlayDepartureBoost()
    {
        const float Rush = 7;
        SoundManager.Instance.PlaySoundFx("ship-fly");
        BattleEffects.Impact("Explosion", Transform.Position - new Vector2(0, 0.8f), ImpactType.DeadExplosion);
        CameraFollow.Instance?.ShakeContainer(0.4f, 0.15f, 14, 90, false, true);
        StarField.Instance?.SetPace(Rush);
    }

    public IEnumerator CorDelayOutro(float delay)
    {
        isPlayingOutro = true;
        yield return Wait.Seconds(delay);
        PullBackAndLeave();
    }

    void PullBackAndLeave() =>
        Transform
            .TweenLocalY(Transform.LocalPosition.Y - PullBackDistance, 0.8f)
            .Ease(Ease.Linear)
            .OnComplete(static () => GameManager.Instance.countMove = ShipPhase.Leaving);
}
