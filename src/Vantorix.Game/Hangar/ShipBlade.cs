/*
 * Moves a blade between a folded and an open pose, and keeps it inactive while folded.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>A part of the evolved ship that slides and turns out of the hull.</summary>
public class ShipBlade : Component
{
    public Vector2 foldedAt;
    public float foldedTurn;
    public Vector2 openAt;
    public float openTurn;

    public void Show(bool on, float seconds)
    {
        // A fold still running would otherwise pull the blade back and deactivate it at its end.
        Tweens.KillAll(GameObject);
        Transform.LocalPosition = foldedAt;
        Transform.LocalRotation = foldedTurn;
        GameObject.SetActive(on);
        if (!on)
            return;
        Transform.TweenLocalPosition(openAt, seconds).Ease(Ease.OutBack);
        Transform.TweenLocalRotation(openTurn, seconds).Ease(Ease.OutBack);
    }

    public void Fold(float seconds)
    {
        Tweens.KillAll(GameObject);
        // Starts from the current pose, so an opening can be interrupted; the blade stays visible
        // until it arrives.
        Transform.TweenLocalPosition(foldedAt, seconds).Ease(Ease.InQuad).OnComplete(() => GameObject.SetActive(false));
        Transform.TweenLocalRotation(foldedTurn, seconds).Ease(Ease.InQuad);
    }
}
