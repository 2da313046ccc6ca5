namespace Vantorix.Engine;

/// <summary>The description of a sound or a piece of music, from which its samples are rendered.</summary>
interface ISoundRecipe
{
    float Seconds { get; }

    /// <summary>Identifies the recipe. If its text is unchanged, the samples need not be rendered again.</summary>
    string Text { get; }

    /// <summary>Whether it is music, which is long and kept in memory only while it plays.</summary>
    bool IsMusic => false;

    MixSettings MixSettings => default;

    StereoBuffer Render();
}
