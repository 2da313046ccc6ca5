using System.Collections;

namespace Vantorix.Game;

/// <summary>Plays one particle effect at several positions after each other.</summary>
public sealed class EffectQueue : Component
{
    static EffectQueue? existingInstance;

    /// <summary>Recreated after a scene change.</summary>
    public static EffectQueue Instance =>
        existingInstance.Exists()
            ? existingInstance
            : existingInstance = new GameObject("[EffectQueue]").Add<EffectQueue>();

    readonly Dictionary<ParticleSystem, Queue<PositionedSound>> queues = [];

    /// <summary>
    /// Plays one effect at several positions, one per frame. Later calls for the same effect are queued.
    /// </summary>
    public static void PlayAtPositions(ParticleSystem? effect, IEnumerable<PositionedSound> positions) =>
        Instance.Add(effect, positions);

    void Add(ParticleSystem? effect, IEnumerable<PositionedSound> positions)
    {
        if (!effect.Exists())
            return;
        bool isNew = !queues.TryGetValue(effect, out Queue<PositionedSound>? queue);
        queue ??= queues[effect] = new();
        foreach (PositionedSound sound in positions)
            queue.Enqueue(sound);
        if (isNew)
            StartRoutine(PlayQueue(effect, queue));
    }

    IEnumerator PlayQueue(ParticleSystem effect, Queue<PositionedSound> queue)
    {
        while (effect.Exists() && queue.TryDequeue(out PositionedSound? next))
        {
            effect.Transform.Position = next.Position;
            effect.Play();
            SoundManager.Instance.PlayEffect(next.SoundName);
            yield return null;
        }
        queues.Remove(effect);
    }
}
