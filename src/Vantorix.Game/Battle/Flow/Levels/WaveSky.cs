namespace Vantorix.Game;

/// <summary>How the background looks during a wave.</summary>
public enum WaveSky
{
    Plain,
    Dark,
    Fast,
    Still,
}
