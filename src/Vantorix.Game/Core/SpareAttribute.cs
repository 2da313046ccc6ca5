namespace Vantorix.Game;

/// <summary>A building block for templates that works, and that none names yet. Whoever takes it strikes this mark.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class SpareAttribute : Attribute;
