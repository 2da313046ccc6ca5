using System.Numerics;

namespace Vantorix.Game;

/// <summary>A scene that plays all particle effects, twelve at a time.</summary>
public sealed class EffectGallery : Component
{
    const int Columns = 3;
    const int Rows = 4;
    const float PageSeconds = 4;
    const float EffectSeconds = 1.6f;

    readonly List<string> names =
    [
        .. Assets
            .List("Effects", ".txt")
            .Select(static path => path["Effects/".Length..])
            .Where(static name => name != ""),
    ];
    readonly List<ParticleSystem> shown = [];
    int page;

    public static void Register() =>
        Scenes.Register(nameof(EffectGallery), static () => new GameObject(nameof(EffectGallery)).Add<EffectGallery>());

    protected override void Start()
    {
        InvokeRepeating(nameof(TurnPage), 0, PageSeconds);
        InvokeRepeating(nameof(PlayAgain), 0.05f, EffectSeconds);
    }

    public void TurnPage()
    {
        while (Transform.ChildCount > 0)
            Transform.Child(0).GameObject.DestroyNow();
        shown.Clear();
        for (int i = 0; i < Columns * Rows; i++)
        {
            string name = names[(page * Columns * Rows + i) % names.Count];
            Vector2 position = new(-2.4f + i % Columns * 2.4f, 4.8f - i / Columns * 3.2f);
            ParticleSystem effect = new GameObject(name, parent: Transform).Add<ParticleSystem>();
            effect.Data = ParticleData.Load(name);
            effect.Transform.Position = position;
            shown.Add(effect);
            TextMesh label = new GameObject("Name", parent: Transform).Add<TextMesh>();
            label.Value = name;
            label.FontSize = 20;
            label.SortingLayer = "Hud";
            label.Transform.Position = position - new Vector2(0, 1.45f);
        }
        page++;
    }

    public void PlayAgain()
    {
        foreach (ParticleSystem effect in shown)
        {
            if (effect.Data is { Loops: false } || !effect.IsPlaying)
                effect.Play();
        }
    }
}
