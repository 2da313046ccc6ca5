namespace Vantorix.Game;

/// <summary>How the background looks during a wave.</summary>
public enum WaveSky
{
    Plain,
    Dark,

    /// <summary>The stars rush past. The enemies of such a wave only fly through the field.</summary>
    Fast,

    /// <summary>The stars hardly move. No light enemies disturb the silence before such a wave.</summary>
    Still,
}
