/*
 * Shows the particle effects found in the effects folder as a labelled grid of three columns and
 * four rows. Start sets two independent timers: TurnPage replaces the grid every 4 seconds, and
 * PlayAgain restarts finished effects every 1.6 seconds. Both work on shownEffects, which holds
 * just the effects of the present page.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>A scene that plays all particle effects, twelve at a time.</summary>
public sealed class EffectGallery : Component
{
    const int Columns = 3;
    const int Rows = 4;
    const float PageSeconds = 4;
    const float EffectSeconds = 1.6f;
    const float ColumnWidth = 2.4f;
    const float RowHeight = 3.2f;
    static readonly Vector2 FirstPosition = new(-2.4f, 4.8f);

    /// <summary>Paths within the folder of effects, such as "Ship/Name".</summary>
    readonly List<string> effectPaths =
    [
        .. Assets.ListFiles("Effects", ".txt").Select(static path => path.Replace("Effects/", "")),
    ];

    readonly List<ParticleSystem> shownEffects = [];
    int pageNumber;

    public static void Register() =>
        Scenes.Register(nameof(EffectGallery), static () => new GameObject(nameof(EffectGallery)).Add<EffectGallery>());

    protected override void Start()
    {
        CallRepeatedly(nameof(TurnPage), 0, PageSeconds);
        // The short delay lets the first page be built before anything is replayed.
        CallRepeatedly(nameof(PlayAgain), 0.05f, EffectSeconds);
    }

    public void TurnPage()
    {
        while (Transform.ChildCount > 0)
            Transform.GetChild(0).GameObject.DestroyNow();
        // The listed effects were just destroyed, and PlayAgain must not touch them.
        shownEffects.Clear();
        for (int i = 0; i < Columns * Rows; i++)
        {
            // The remainder wraps round: with 30 effects, the third page shows 24 to 29 and then 0
            // to 5. The list must not be empty.
            string path = effectPaths[(pageNumber * Columns * Rows + i) % effectPaths.Count];
            // Fills row by row: i = 7 is column 1, row 2, at (0, -1.6).
            Vector2 position = FirstPosition + new Vector2(i % Columns * ColumnWidth, -(i / Columns) * RowHeight);
            ParticleSystem effect = new GameObject(path, parent: Transform).Add<ParticleSystem>();
            effect.PlayedEffect = ParticleEffect.Load(path);
            effect.Transform.Position = position;
            shownEffects.Add(effect);
            WorldText label = new GameObject("Name", parent: Transform).Add<WorldText>();
            label.Value = path;
            label.FontSize = 20;
            label.SortingLayer = "Hud";
            label.Transform.Position = position - new Vector2(0, 1.45f);
        }
        pageNumber++;
    }

    /// <summary>Repeats the effects, except for those that play without an end.</summary>
    public void PlayAgain()
    {
        foreach (ParticleSystem effect in shownEffects)
        {
            // Effects that don't loop restart even while emitting; others only once they have
            // stopped.
            if (effect.PlayedEffect is { Loops: false } || !effect.IsEmitting)
                effect.Play();
        }
    }
}
