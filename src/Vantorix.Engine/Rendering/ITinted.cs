namespace Vantorix.Engine;

/// <summary>Anything drawn with a colour that can be changed.</summary>
public interface ITinted
{
    Color Color { get; set; }
}
