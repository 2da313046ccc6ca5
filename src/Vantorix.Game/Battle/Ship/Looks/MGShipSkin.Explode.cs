/*
 * Breaks the ship into flying copies of its parts and, on request, brings them back. Explode hides
 * the ship's parts if the player can die, then throws one copy of each piece that is still alive.
 * Without a rewind the copies shrink away; with one, the Rewind routine records their flight,
 * plays it backward and shows the parts again. SetRewinding switches the shared rewind flag, the
 * body and the player's collider together, so a start must be matched by an end, which OnDisable
 * supplies if the skin goes away midway.
 */
using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The explosion of the ship into pieces. In a rewind they fly back together, and the ship is whole again.
/// </summary>
public partial class MGShipSkin
{
    const float explodeDuration = 1.5f;
    const float RewindRecordSeconds = 0.75f;

    public List<GameObject> deactivateOnExplode = [];

    /// <summary>Parts that are copied as flying pieces, starting from their position on the ship.</summary>
    public List<GameObject> deadExpPieces = [];
    public float[] expTorque = [2, 3];
    public float expForce = 4;
    public float expGrav;

    Routine? corRewind;
    bool isRewinding;

    public void Explode(bool rewind)
    {
        if (Player.instanceExists && Player.Instance.canDie)
        {
            foreach (GameObject part in deactivateOnExplode)
                part.SetActive(false);
        }
        // The spread runs the query at once, so the pieces are thrown even when the list is not
        // used for a rewind.
        List<Body> pieces = [.. deadExpPieces.Where(static p => p.IsAlive()).Select(p => ThrowPiece(p, rewind))];
        if (!rewind)
            return;
        StopRoutine(corRewind);
        corRewind = StartRoutine(Rewind(pieces));
    }

    Body ThrowPiece(GameObject part, bool rewind)
    {
        GameObject piece = Templates.Clone(part);
        piece.Transform.SetParent(null);
        piece.Transform.Position = part.Transform.Position;
        // With no parent, the local scale has to carry the whole world scale of the part.
        piece.Transform.LocalScale = part.Transform.WorldScale;
        Vector2 direction = new(Wreckage.RandomSign(Rng.Range(0.5f, 1)), Wreckage.RandomSign(Rng.Range(0.5f, 1)));
        Body thrownPiece = Wreckage.Throw(piece, direction * Wreckage.Force(expForce), expTorque, expGrav);
        if (!rewind)
            piece.ShrinkAway(explodeDuration);
        return thrownPiece;
    }

    IEnumerator Rewind(List<Body> pieces)
    {
        SetRewinding(true);
        MGTimeBodyGroup timeBodies = GameObject.GetOrAdd<MGTimeBodyGroup>();
        timeBodies.recordTime = RewindRecordSeconds;
        timeBodies.SetBodies(pieces.Select(static piece => piece.GameObject.Add<MGTimeBody>()));
        timeBodies.StartRecording();
        yield return Wait.Seconds(RewindRecordSeconds);
        timeBodies.PlayBackward(fromEnd: true);
        // The flag has been true since recording began, so this waits until it is cleared
        // elsewhere or no bodies are left.
        while (MGTimeBody.isPlayingRewind && timeBodies.bodies.Count > 0)
            yield return null;
        SetRewinding(false);
        foreach (GameObject part in deactivateOnExplode)
            part.SetActive(true);
    }

    void SetRewinding(bool rewinding)
    {
        if (!rewinding)
            Get<MGTimeBodyGroup>()?.Clear();
        isRewinding = MGTimeBody.isPlayingRewind = rewinding;
        // A body that is the skin's own transform stays active: switching it off would disable
        // this component, and OnDisable would end the rewind at once.
        if (body != null && body != Transform)
            body.GameObject.SetActive(!rewinding);
        if (Player.instanceExists)
            Player.Instance.SetHtc(!rewinding);
    }

    /// <summary>A skin that is deactivated during a rewind must turn the ship's collider on again.</summary>
    protected override void OnDisable()
    {
        if (isRewinding)
            SetRewinding(false);
    }
}
