/*
 * Keeps background stars fading in and out: Start hides them all, then a routine waits a random
 * time, picks a star other than the last and starts its tweens without awaiting them, so several
 * can glow at once.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Makes background stars twinkle one after another, never the same one twice in a row.</summary>
public sealed class StarFxHome : Component
{
    const float MinWait = 0.1f;
    const float MaxWait = 4.5f;
    const float FadeSeconds = 0.5f;

    public SpriteRenderer[] fxStar = [];

    int currentStarActive = -1;

    protected override void Start()
    {
        foreach (SpriteRenderer star in fxStar)
            star.Color = star.Color.WithAlpha(0);
        StartRoutine(Twinkle());
    }

    IEnumerator Twinkle()
    {
        while (fxStar.Length > 1)
        {
            yield return Wait.Seconds(Rng.Range(MinWait, MaxWait) / 3);
            // The range is one short because the last star is left out: after star 2, a draw of 2
            // becomes 3, while a draw of 1 stays 1.
            int star = Rng.Range(0, fxStar.Length - 1);
            // Skip the star that twinkled last.
            if (currentStarActive >= 0 && star >= currentStarActive)
                star++;
            currentStarActive = star;
            Shine(fxStar[currentStarActive]);
        }
    }

    static void Shine(SpriteRenderer star)
    {
        Tweens.KillAll(star.GameObject);
        star.Transform.LocalScale = new Vector2(0.2f);
        star.Transform.TweenScale(Rng.Range(0.5f, 1f), FadeSeconds).Loops(2, pingPong: true);
        star.TweenAlpha(0.9f, FadeSeconds).Loops(2, pingPong: true);
    }
}
