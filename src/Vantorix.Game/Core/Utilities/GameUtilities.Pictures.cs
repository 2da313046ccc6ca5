/*
 * Finds the centre and the child sprites of an object, and plays particle effects with sounds, one
 * position per frame. PlayEffectAtPositions goes through the shared Instance, where QueueEffects
 * files the positions under their effect and PlayQueue works them off. An entry in effectQueues
 * means that a routine is in charge of that effect, so it has to be removed when the routine ends.
 */
using System.Collections;

namespace Vantorix.Game;

// Helpers for sprites and effects.
public partial class GameUtilities
{
    readonly Dictionary<ParticleSystem, Queue<PositionedSound>> effectQueues = [];

    /// <summary>Returns the centre of the object's sprites.</summary>
    public static Vector2 GetCenterOfObject(GameObject gameObject)
    {
        SpriteRenderer? mainSprite =
            gameObject.Get<SpriteRenderer>() ?? gameObject.Transform.Find("Sprite")?.GameObject.Get<SpriteRenderer>();
        if (mainSprite != null)
            return mainSprite.Bounds.Center;
        // Zero stands for "no part yet". Each further centre is averaged with the result so far: x
        // values of 2, 4 and 8 give 3, then 5.5. If the result is still zero, the object's own
        // position is returned.
        Vector2 center = Vector2.Zero;
        foreach (SpriteRenderer part in gameObject.GetAllInChildren<SpriteRenderer>())
            center = center == Vector2.Zero ? part.Bounds.Center : (center + part.Bounds.Center) / 2;
        return center.LengthSquared() < 1e-10f ? gameObject.Transform.Position : center;
    }

    public static Transform[] FindChildrenWithSprite(Transform root, string text) =>
        [
            .. root
                .GameObject.GetAllInChildren<SpriteRenderer>(inactive: true)
                .Where(r => r.Sprite?.Name.Contains(text, StringComparison.Ordinal) == true)
                .Select(r => r.Transform),
        ];

    /// <summary>
    /// Plays one effect at several positions, one per frame. Later calls for the same effect are queued.
    /// </summary>
    public static void PlayEffectAtPositions(ParticleSystem? effect, IEnumerable<PositionedSound> positions) =>
        Instance.QueueEffects(effect, positions);

    void QueueEffects(ParticleSystem? effect, IEnumerable<PositionedSound> positions)
    {
        if (!effect.Exists())
            return;
        bool isNew = !effectQueues.TryGetValue(effect, out Queue<PositionedSound>? queue);
        queue ??= effectQueues[effect] = new();
        foreach (PositionedSound sound in positions)
            queue.Enqueue(sound);
        // A running routine also takes later positions from this queue. A second one would move
        // the same effect twice in a frame.
        if (isNew)
            StartRoutine(PlayQueue(effect, queue));
    }

    IEnumerator PlayQueue(ParticleSystem effect, Queue<PositionedSound> queue)
    {
        // The effect may be destroyed while the routine waits for the next frame, so it is checked
        // again before each position.
        while (effect.Exists() && queue.TryDequeue(out PositionedSound? next))
        {
            effect.Transform.Position = next.Position;
            effect.Play();
            SoundManager.Instance.PlayEffect(next.SoundName);
            yield return null;
        }
        effectQueues.Remove(effect);
    }
}
