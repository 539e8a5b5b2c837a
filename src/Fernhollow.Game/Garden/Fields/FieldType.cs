namespace Fernhollow.Game.Garden.Fields;

/// <summary>The kinds of garden that are played on the bed of fields.</summary>
public enum FieldType { Normal, Contest, Herb }
