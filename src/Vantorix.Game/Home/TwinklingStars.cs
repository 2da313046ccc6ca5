/*
 * Runs a twinkle over a set of sprites for as long as there are at least two: all start
 * transparent, then one routine alternates between a random pause and launching the tweens of
 * another star, whose index it remembers to avoid a repeat.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Makes background stars twinkle one after another, never the same one twice in a row.</summary>
public sealed class TwinklingStars : Component
{
    const float MinSecondsForThreeStars = 0.1f;
    const float MaxSecondsForThreeStars = 4.5f;
    const float FadeSeconds = 0.5f;

    public SpriteRenderer[] StarRenderers = [];

    int lastStarIndex = -1;

    protected override void Start()
    {
        foreach (SpriteRenderer star in StarRenderers)
            star.Color = star.Color.WithAlpha(0);
        StartRoutine(Twinkle());
    }

    IEnumerator Twinkle()
    {
        while (StarRenderers.Length > 1)
        {
            yield return Wait.Seconds(GameRandom.Range(MinSecondsForThreeStars, MaxSecondsForThreeStars) / 3);
            int star = GameRandom.Range(0, StarRenderers.Length - 1);
            // Skip the star that twinkled last.
            if (lastStarIndex >= 0 && star >= lastStarIndex)
                star++;
            lastStarIndex = star;
            Shine(StarRenderers[lastStarIndex]);
        }
    }

    static void Shine(SpriteRenderer star)
    {
        // A twinkle takes 1 second, two loops of 0.5, but a pause can be as short as 0.03, so this
        // star may still be running its previous tweens.
        Tweens.StopAll(star.GameObject);
        star.Transform.LocalScale = new Vector2(0.2f);
        star.Transform.TweenScale(GameRandom.Range(0.5f, 1f), FadeSeconds).Loops(2, pingPong: true);
        star.TweenAlpha(0.9f, FadeSeconds).Loops(2, pingPong: true);
    }
}
