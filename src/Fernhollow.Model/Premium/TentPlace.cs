namespace Fernhollow.Model.Premium;

/// <summary>The field whose tent leaves when its offer is bought.</summary>
public sealed record TentPlace(int GardenId, int FieldId, bool IsMonsterGarden = false);
